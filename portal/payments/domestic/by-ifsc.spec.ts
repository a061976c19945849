/*
 * Opens a draft of a payment within India, types into the form and checks the values that follow
 * from it. Both tests start with openDraft, which has to finish before they type, because it waits
 * until the form holds the draft's amount.
 */
import { expect, test } from 'vitest';
import { sentData } from '../../../framework/forms/actions';
import { screen } from '../../../framework/forms/test-binding';
import { EARH } from '../../shell/transactions';
import { answers, holds, logIn, shows } from '../../test-bank';
import { withinIndia } from '../forms';
import '..';

/**
 * The fields in known override those of the reply's DETAIL, and the altered answer is set up
 * before the handler opens the draft.
 */
async function openDraft(known: object): Promise<void> {
  await logIn();
  answers('GET_TXN', (reply) => ({ ...reply, DETAIL: { ...(reply.DETAIL as object), ...known } }));
  const { product, subProduct = '', function: functionCode = '' } = withinIndia.codes;
  const draft = { TXN_REF_NUM: 'T000007', INPUT_VER_NO: '1', PRODUCT: product, SUB_PRODUCT: subProduct, ACTION: functionCode };
  EARH.executeHandler(product, subProduct, functionCode, draft);
  await shows(withinIndia.container);
  await holds({ INPUT_DEBIT_AMOUNT: '640.00' });
}

// Only PAYMENT_TYPE is given, so takeSystem copies IMPS to SEL_PAYMENT_TYPE; typing RTGS then runs
// typeChosen, which writes PAYMENT_TYPE.
test('a payment from the form for several payments keeps its system when it is corrected, until its maker chooses another', async () => {
  await openDraft({ PAYMENT_TYPE: 'IMPS' });
  await holds({ SEL_PAYMENT_TYPE: 'IMPS', PAYMENT_TYPE: 'IMPS' });
  screen.type({ SEL_PAYMENT_TYPE: 'RTGS' });
  expect(screen.form.getModelData()).toMatchObject({ PAYMENT_TYPE: 'RTGS' });
});

test('a draft that is finished with the other amount fixed doesn’t tell the bank both', async () => {
  await openDraft({ CDFLAG: 'D' });
  screen.type({ INPUT_CREDIT_AMOUNT: '50000' });
  expect(sentData(screen.form)).toMatchObject({ CDFLAG: 'C', PYMNT_AMT_RADIO: 'PYTAMT', AMOUNT_TYPE: 'C' });
});
