import { PRB, getTextFromBundle } from '../../core/bundles';

/** A text of the framework's own bundle, or its key. */
export const textOf = (key: string): string => getTextFromBundle(PRB.getFWBundleKey(), key);
