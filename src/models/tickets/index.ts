export * from './market-ticket';
export * from './ticket';
