// A transfer to a registered customer of the bank: the money arrives in the currency of their account.
import { getBankCurrency } from '../../../framework/forms/formats';
import { change, defineForm, join, lookup } from '../../shell/form';
import { get } from '../../shell/fields';
import { transfer } from '../core/transfer';
import { beneficiaryFields, payableFrom } from '../core/payee/beneficiary';
import { currencyGone } from '../core/amounts/currency';
import { oneOfTwoAmounts, onlyChosenAmount } from '../core/amounts/two-amounts';
import { toCustomer } from '../forms';
import type { FormManager } from '../../../framework/forms/manager';

const shared = transfer({ form: toCustomer, off: 'N', currency: 'PAYMENT_CURRENCY', limitBox: 'FORM_LIMIT_CUTOFF', references: {} });
const payee = lookup('BENE_ACC_NO', {
  // Worked out from the form at each lookup. Where both parts name the same parameter, the one
  // from payableFrom wins.
  params: (fm) => ({ ...shared.lookupParams, ...payableFrom(fm) }),
  fill: { ...beneficiaryFields, INPUT_BENE_COUNTRY_COD: 'COUNTRY_CODE' },
});

/**
 * Runs after a payee was chosen, and compares the old currency with the payee's before it writes
 * the new one.
 */
function currencyOfPayee(fm: FormManager): void {
  // An empty payment currency counts as the bank's own. If that is EUR, a first payee in EUR
  // changes nothing, while one in USD calls currencyGone.
  const [before, now] = [get(fm, 'PAYMENT_CURRENCY') || getBankCurrency(), get(fm, 'BENE_CURRENCY')];
  if (before !== now) currencyGone(fm);
  change(fm, { choose: { PAYMENT_CURRENCY: now } });
}

// The shared parts are spread first, so that the keys below replace theirs; each takes up the
// shared entries again.
defineForm({
  ...shared,
  formId: toCustomer.form,
  sent: { ...shared.sent, PAYMENT_MODE: () => toCustomer.codes.subProduct },
  enabled: { ...shared.enabled, ...onlyChosenAmount },
  on: join(shared.on, payee, oneOfTwoAmounts(), { vyrafterselect: { BENE_ACC_NO: currencyOfPayee } }),
  buttons: shared.buttons,
});
