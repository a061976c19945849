import { own } from '../vyr';

interface ScriptSet {
  /** Names of the set's scripts; they are never loaded as addresses. */
  URLSET: string[];
  /** "Y" when they must load in this order. */
  preserveOrder?: string;
}

let sets: Record<string, ScriptSet> = {};
let totalCount: number | undefined;

/** Which script sets the server knows. */
export const jsFilesLoader = {
  setJsFilesLoaderMetadata: (metadata: Record<string, ScriptSet> | null): void => void (sets = metadata ?? {}),
  /** An empty text when the server doesn't know the set: optional sets are found out this way. */
  getJsMetaData: (key: string): string[] | '' => own(sets, key)?.URLSET ?? '',
  isOrderRequired: (key: string): string => own(sets, key)?.preserveOrder ?? 'N',
  setTotalCount: (count: number): void => void (totalCount = count),
  getTotalCount: (): number | undefined => totalCount,
};
