/*
 * Opens one ordinary form after a login and checks that the shared windows came along with it.
 */
import { expect, test } from 'vitest';
import { jsFilesLoader } from '../../framework/core/client-metadata';
import { usualContainers } from '../../framework/forms/containers';
import { ownAccount } from '../payments/forms';
import { openForm } from '../shell/open';
import { logIn } from '../test-bank';

test('the windows between a press and its outcome load with the first form, whatever script sets the bank names', async () => {
  await logIn();
  // Empty, so that no script named by the bank can be what loads them.
  jsFilesLoader.setJsFilesLoaderMetadata({});
  await openForm(ownAccount);
  expect(usualContainers.find('PRE_CONFIRM_WIN')).toBeDefined();
});
