import { expect, test } from 'vitest';
import { jsFilesLoader } from '../../framework/core/client-metadata';
import { VFLR } from '../../framework/core/registries';
import { cardPayment, cardTopUp } from '../cards';
import { domestic, inBank } from '../payments/forms';
import { telegraphic } from '../payments/international';
import { logIn, shows } from '../test-bank';
import { openForm } from './open';

test.each([domestic, inBank, telegraphic, cardPayment, cardTopUp])(
  '$form has its rules also where no script set of the bank names one of its kinds',
  async (opening) => {
    await logIn();
    jsFilesLoader.setJsFilesLoaderMetadata({});
    await openForm(opening);
    await shows(opening.container);
    expect(VFLR.getListener(opening.form)).toBeDefined();
  },
);
