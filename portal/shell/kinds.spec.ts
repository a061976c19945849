/*
 * Checks that forms open when the test bank's metadata falls short: with no script sets known, and
 * with the description of a container refused. Each test logs in, spoils that one answer, then
 * opens through openForm.
 */
import { expect, test } from 'vitest';
import { jsFilesLoader } from '../../framework/core/client-metadata';
import { VFLR } from '../../framework/core/registries';
import { cardPayment, cardTopUp } from '../cards';
import { draft } from '../cheques';
import { domestic, inBank } from '../payments/forms';
import { telegraphic } from '../payments/international';
import { answers, logIn, shows } from '../test-bank';
import { openForm } from './open';

test.each([domestic, inBank, telegraphic, cardPayment, cardTopUp])(
  '$form has its rules also where no script set of the bank names one of its kinds',
  async (opening) => {
    await logIn();
    jsFilesLoader.setJsFilesLoaderMetadata({});
    await openForm(opening);
    await shows(opening.container);
    // openForm awaits VFLR.load for the opening's form, so the listener can be looked up once the
    // form shows.
    expect(VFLR.getListener(opening.form)).toBeDefined();
  },
);

test('the second form of a place opens also where the bank doesn’t describe that place', async () => {
  await logIn();
  answers('GET_FORM_CONTAINER_METADATA', () => ({ success: 'false' }));
  await openForm(draft);
  await shows(draft.container);
});
