export * from './email-template';
export * from './notice';
export * from './notification';
