// Short ways to write metadata in the server's own shape.
export * from './forms';
export * from './icons';
export * from './lists';
export * from './texts';
