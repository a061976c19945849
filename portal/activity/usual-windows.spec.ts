import { expect, test } from 'vitest';
import { jsFilesLoader } from '../../framework/core/client-metadata';
import { usualContainers } from '../../framework/forms/containers';
import { ownAccount } from '../payments/forms';
import { openForm } from '../shell/open';
import { logIn } from '../test-bank';

test('what the portal shows between a press and its outcome comes with the first form, whatever the bank’s script sets name', async () => {
  await logIn();
  jsFilesLoader.setJsFilesLoaderMetadata({});
  await openForm(ownAccount);
  expect(usualContainers.find('PRE_CONFIRM_WIN')).toBeDefined();
});
