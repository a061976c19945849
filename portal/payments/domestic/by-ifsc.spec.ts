import { expect, test } from 'vitest';
import { screen } from '../../../framework/forms/test-binding';
import { EARH } from '../../shell/transactions';
import { answers, holds, logIn, shows } from '../../test-bank';
import { withinIndia } from '../forms';
import '..';

test('a payment from the form for several payments keeps its system when it is corrected, until its maker chooses another', async () => {
  await logIn();
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL: { ...(reply.DETAIL as object), PAYMENT_TYPE: 'IMPS' } }));
  const { product, subProduct = '', function: functionCode = '' } = withinIndia.codes;
  const draft = { TXN_REF_NUM: 'T000007', INPUT_VER_NO: '1', PRODUCT: product, SUB_PRODUCT: subProduct, ACTION: functionCode };
  EARH.executeHandler(product, subProduct, functionCode, draft);
  await shows(withinIndia.container);
  await holds({ INPUT_DEBIT_AMOUNT: '640.00', SEL_PAYMENT_TYPE: 'IMPS', PAYMENT_TYPE: 'IMPS' });
  screen.type({ SEL_PAYMENT_TYPE: 'RTGS' });
  expect(screen.form.getModelData()).toMatchObject({ PAYMENT_TYPE: 'RTGS' });
});
