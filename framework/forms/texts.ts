import { PRB } from '../core/bundles';

/** A text of the framework's own bundle; where it lacks one, the other text or the key. */
export const frameworkText = (key: string, otherwise = key): string => PRB.getFWBundleValue(key) ?? otherwise;
