export * from './feed-validation';
export * from './onboarding';
