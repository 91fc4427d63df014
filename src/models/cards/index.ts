export * from './card';
export * from './card-print';
export * from './required-fields';
