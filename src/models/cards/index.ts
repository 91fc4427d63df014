export * from './card';
export * from './card-config';
export * from './card-print';
export * from './required-fields';
