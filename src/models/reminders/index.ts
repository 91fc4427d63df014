export * from './delay';
export * from './reminder';
