// A payment from an account that the company has at another bank. This bank passes it on to that one.
import { text } from '../../shell/ask';
import { defineForm, join, merge, type Fill, type Rule } from '../../shell/form';
import { opened } from '../../shell/saved';
import { ACCOUNT } from '../core/account';
import { crosses } from '../core/deal/booked-rate';
import { get, isZero } from '../../shell/fields';
import { toOthers } from '../core/to-others';
import { chargedAccount } from './charges';
import { amountNeeds } from './needs';
import { foundBank, payeeBank } from './payee-bank';
import { crossPayment, remote } from '.';

/** Not filled: a registered payee's bank stands in the fields for a bank that is found or typed in. */
const none = (): string => '';
const fill: Fill = {
  BENE_BANK: none,
  BENE_BANK_BIC: none,
  BENE_BRANCH: none,
  BENE_BRANCH_CITY: none,
  BENE_BANK_COUNTRY: none,
  SWIFT_CODE: 'SWIFTCODE',
  BENE_BANK_NAME: 'BANK_NAME',
  BRANCH_NAME: 'INPUT_DEBIT_BRANCH',
  CITY_NAME: 'INPUT_DEBIT_BANK_CITY',
  COUNTRY_NAME: 'INPUT_BENE_COUNTRY',
  COUNTRY_CODE: 'COUNTRY_CODE',
};
const pattern = toOthers({
  form: remote,
  off: 'N',
  limitBox: 'DAILY_PAYMNT_LIMIT',
  references: {},
  allowsSameDay: true,
  payees: ['ADHOC', 'REGIS'],
  charged: ['OUR'],
  bank: foundBank,
  fill,
});
const bank = payeeBank();

/** The form begins with the account whose row has opened it, also where the bank's first values say nothing of it. */
const ofRow: Rule = (fm) => {
  const { EXT_ACC_NUMBER, EXT_ACC_NAME, EXT_CURRENCY, EXT_BANK_NAME, EXT_AVAILABLE_BALANCE_AMT, OD_PORTAL_ACC_NO } = opened(fm);
  if (!EXT_ACC_NUMBER || get(fm, ACCOUNT)) return;
  fm.handlerEvent('vyrafterselect', ACCOUNT, {
    INPUT_ORG_ACC_NO: EXT_ACC_NUMBER,
    INPUT_DEBIT_ACC_NO: OD_PORTAL_ACC_NO,
    ACCO_NAME: EXT_ACC_NAME,
    BANK_NAME: EXT_BANK_NAME,
    INPUT_DEBIT_CURRENCY: EXT_CURRENCY,
    INPUT_AVAILABLE_BAL: `${EXT_AVAILABLE_BALANCE_AMT} ${EXT_CURRENCY}`,
  });
};

defineForm({
  ...pattern,
  formId: remote.form,
  // The other bank converts at its own rates. The summary says so, too.
  shown: { ...pattern.shown, ...bank.shown, RATE_CONV_13: (fm) => crosses(fm) && !isZero(get(fm, 'INPUT_DEBIT_AMOUNT')) },
  on: merge(
    join(pattern.on, bank.on, chargedAccount(['OUR']), amountNeeds, {
      vyrpreinitialize: { form: (fm) => void (fm.model.md.RATE_CONV_13 = text('LBL_RMIFT_RATE_CONV_MSG')) },
      vyrpostmodelload: { form: ofRow },
    }),
    {
      // The list has the same payees as for payments across borders.
      vyrbeforeload: {
        BENE_ACC_NO: () => ({
          INPUT_PRODUCT: 'PAYMNT',
          PRODUCT_NAME: 'PAYMNT',
          INPUT_SUB_PRODUCT: crossPayment.codes.subProduct,
          INPUT_FUNCTION_CODE: crossPayment.codes.function,
        }),
      },
    },
  ),
});
