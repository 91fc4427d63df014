export * from './schedule';
export * from './service-state';
