export * from './canada-post';
export * from './google-places';
