/*
 * Runs the download manager on fake files that note when they finish, and checks how names expand
 * into sets.
 */
import { expect, test, vi } from 'vitest';
import { jsFilesLoader } from './client-metadata/script-sets';
import { VYRDOWNLOADMGR, downloadProvider, scriptFiles } from './script-sets';

test('loads ordered sets first and in order, passes over missing files, and calls back once', async () => {
  const loaded: string[] = [];
  const file = (name: string, wait: number) =>
    scriptFiles.set(name, async () => {
      await new Promise((resolve) => setTimeout(resolve, wait));
      loaded.push(name);
    });
  // The slowest comes first: loaded side by side, c.js would finish before it.
  file('a.js', 20);
  file('c.js', 0);
  file('free.js', 0);
  scriptFiles.set('broken.js', () => Promise.reject(new Error('no such chunk')));
  // Only the last part of an address is looked up, without its query, so free.js is found and
  // evil.js is not.
  jsFilesLoader.setJsFilesLoaderMetadata({
    FREE: { URLSET: ['https://elsewhere.test/x/free.js?v=2'] },
    ORDERED: { URLSET: ['a.js', 'https://elsewhere.test/evil.js', 'broken.js', 'c.js'], preserveOrder: 'Y' },
  });

  const callback = vi.fn();
  VYRDOWNLOADMGR.requestScripts(['FREE', 'ORDERED', 'UNKNOWN'], callback);
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce());
  expect(loaded).toEqual(['a.js', 'c.js', 'free.js']);
});

test('a name without a constant stands for itself', () => {
  // A lookup in a plain object would find an inherited member for "constructor"; the Map finds
  // none.
  expect(downloadProvider.getMergedArray(['FORM_CONTAINER', 'LIST_VIEW', 'constructor'])).toEqual([
    'WSPACE_FORM_CONTAINER_FRAMEWORK_VYR',
    'jqm_FORM_COMPONENTS',
    'FORM_FRAMEWORK',
    'LIST_VIEW',
    'constructor',
  ]);
});
