// A payment from an account that the company has at another bank. This bank passes it on to that one.
import { text } from '../../shell/ask';
import { defineForm, join, merge, type Fill } from '../../shell/form';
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

defineForm({
  ...pattern,
  formId: remote.form,
  // The other bank converts at its own rates. The summary says so, too.
  shown: { ...pattern.shown, ...bank.shown, RATE_CONV_13: (fm) => crosses(fm) && !isZero(get(fm, 'INPUT_DEBIT_AMOUNT')) },
  on: merge(
    join(pattern.on, bank.on, chargedAccount(['OUR']), amountNeeds, {
      vyrpreinitialize: { form: (fm) => void (fm.model.md.RATE_CONV_13 = text('LBL_RMIFT_RATE_CONV_MSG')) },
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
