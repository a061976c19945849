export * from './constants';
export * from './pattern';
export * from './popups';
export * from './records';
export * from './screen-id';
