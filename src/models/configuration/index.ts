export * from './admin-tab';
export * from './avs';
export * from './calendar';
export * from './carousel';
export * from './configuration-type';
export * from './iframe-feature';
export * from './profile-field';
