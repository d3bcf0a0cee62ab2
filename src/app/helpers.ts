/** Small helpers, by what they work on. `con` writes to the console, when the build settings ask for it. */
export * from './helpers/device';
export * from './helpers/encodings';
export * from './helpers/lists';
export * from './helpers/loaders';
export * from './helpers/page';
export * from './helpers/words';
export { con } from './log';
