export * from './subscription';
export * from './user-subscription';
