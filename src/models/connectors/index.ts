export * from './actions';
export * from './connector';
export * from './routes';
export * from './sign-in';
