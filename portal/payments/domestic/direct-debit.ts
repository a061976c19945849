// Lets a creditor in the euro area collect an amount from one of the company's accounts.
import { preferences } from '../../../framework/core/preferences';
import { amountsOfAccount, takeOpened } from '../../shell/account';
import { refuse } from '../../shell/ask';
import { get } from '../../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Row, type Rule, type Step } from '../../shell/form';
import { firstValues } from '../../shell/saved';
import { aboveZero, clear, needs, send } from '../../shell/steps';
import { accountWithLimits as account } from '../core/account';
import { callInitiateErrorWin, otherAccount } from '../core/checks';
import { openedAccount } from '../core/transfer';
import { directDebit } from '../forms';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, container, form: formId } = directDebit;
const creditor: Fill = { BENE_ACC_NO: 'BENE_ACC_NO', BENE_ACC_NAME: 'ACCO_NAME', BENE_BANK: 'BANK_NAME' };
/** The mandate is for one creditor and one account: with another of either, it goes. */
const MANDATE = 'payRef';
const gone = [MANDATE, ...Object.keys(account), ...Object.keys(creditor)];

/** If the account can't be used, the user begins again by choosing one. */
const accountRefused = (fm: FormManager): void => change(fm, { empty: gone });
const hostAccepts: Rule = (fm, { RES_STATUS: status }: Row = {}) =>
  status && status !== 'SUCCESS' ? void callInitiateErrorWin(status, fm, accountRefused) : undefined;

const creditorFirst: Rule = (fm, amount: string) => {
  if (!amount || get(fm, 'BENE_ACC_NO')) return;
  change(fm, { set: { INPUT_DEBIT_AMOUNT: '0' } });
  refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
};
/** While the creditor is missing, the form asks for them: the amount could not be typed. */
const isPaid: Step = (fm, button) =>
  get(fm, 'BENE_ACC_NO') ? aboveZero({ INPUT_DEBIT_AMOUNT: 'ERR_INVAL_DEBT_AMT' })(fm, button) : undefined;

const params = { INPUT_SUB_PRODUCT: codes.subProduct, INPUT_FUNCTION_CODE: codes.function };
defineForm({
  formId,
  on: join(
    firstValues(codes, (fm) => ({ INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...openedAccount(fm) })),
    amountsOfAccount('INPUT_DEBIT_ORG_ACC_NO', ['INPUT_DEBIT_AMOUNT']),
    lookup('INPUT_DEBIT_ORG_ACC_NO', {
      params: () => ({ ...params, BALANCE_REQUIRED: true }),
      fill: account,
      owns: MANDATE,
      clear: { empty: [...Object.keys(creditor), 'CHARGES_TO'] },
    }),
    lookup('BENE_ACC_NO', { params: () => params, fill: creditor, owns: MANDATE }),
    {
      vyrpostmodelload: { form: [takeOpened('INPUT_DEBIT_ORG_ACC_NO', account), hostAccepts] },
      vyrchange: { INPUT_DEBIT_AMOUNT: creditorFirst },
    },
  ),
  buttons: {
    [container]: {
      SUBMIT: [otherAccount, isPaid, send],
      SAVE_AS_DRAFT: [needs('DEBIT_ACC_DRAFT_ERROR', 'INPUT_DEBIT_ORG_ACC_NO'), send],
      CLEAR: [clear()],
    },
  },
});
