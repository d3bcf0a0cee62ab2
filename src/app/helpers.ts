/** Small helpers for everybody, by what they work on. */
export * from './helpers/device';
export * from './helpers/encodings';
export * from './helpers/lists';
export * from './helpers/loaders';
export * from './helpers/page';
export * from './helpers/words';
export { con } from './log';
