export * from './citizen-request';
export * from './request';
