// Shows what the bank has found in a file, and what it costs, before the user signs.
import { frameworkText } from '../../framework/core/bundles';
import { formatNumberIn } from '../../framework/forms/formats';
import { VYRREAUTHENTICATION } from '../../framework/forms/signing';
import { chargeRows, chargesMD, handleTransactionCharges } from '../payments/core/amounts/charges';
import { setPaymentLimits, type Limits } from '../payments/core/amounts/limits';
import { codeParams, type Codes } from '../shell/ask';
import { get, withoutCommas } from '../shell/fields';
import { change, type Row, type Rules } from '../shell/form';
import { embedded, hidden, inCurrency, item, panel, section } from '../shell/items';
import type { Answered } from '../shell/open';
import { isPreconfirm } from '../shell/saved';
import { usualWindow } from '../shell/window';
import { askSignature, showUpload, referenceIn } from './core';
import type { ActionButtonConfig } from '../../framework/forms/action-button';
import type { ItemMetadata } from '../../framework/forms/items';
import type { FormManager } from '../../framework/forms/manager';

const SUMMARY = 'FORM_UPLOAD_SUMMARY';
const labelled = (name: string, otherwise: string) => ({ plainLbl: frameworkText(`LBL_FOUND_${name}`, otherwise) });
const part = (itemId: string, label: string, ...children: ItemMetadata[]) => ({
  ...section(itemId, ...children),
  ...labelled(itemId, label),
});
const fact = (itemId: string, label: string) => item('STATIC_TEXTAREA', itemId, labelled(itemId, label));
const amount = (itemId: string, more = {}) => item('STATIC_AMOUNT', itemId, { ...inCurrency('CHARGE_CCY'), ...more });
usualWindow({
  formId: SUMMARY,
  items: [
    part(
      'UPLOAD_COUNTS',
      'What the bank takes',
      fact('NO_OF_SUCCESS_TXN', 'Lines'),
      fact('AMOUNT', 'Together'),
      fact('DAILY_PAYMNT_LIMIT', 'Limit for files in a day'),
      fact('USED_PAY_LIMIT', 'Used today'),
      fact('AVAIL_PAY_LIMIT', 'Left of today’s limit'),
    ),
    part('UPLOAD_FAULTS', 'Lines that the bank leaves out', fact('NO_OF_FAILD_TXN', 'Lines')),
    embedded('WGT_FILE_FAULTS', { maxNumLines: '5' }),
    part(
      'FORM_TXN_CHARGES',
      'Charges',
      item('LABEL', 'NO_CHARGE', labelled('NO_CHARGE', 'This costs nothing.')),
      // The bank names each charge.
      panel('FS_TXN_CHARGES', ...chargeRows.map((row) => amount(row))),
      amount('ALL_CHARGES', labelled('ALL_CHARGES', 'All charges')),
      ...hidden('CHARGE_CCY'),
    ),
  ],
  containers: {},
});

/** Shows the summary of a file, with the bank's findings above it and the signature below. */
export async function showFindings(
  fm: FormManager,
  button: ActionButtonConfig,
  container: string,
  codes: Codes,
  sent: Answered,
): Promise<void> {
  const INPUT_REFERENCE_NO = referenceIn(sent.reply);
  // If it is sent again it is the same file, under the same reference, and not a saved one that was opened to be changed.
  for (const data of [fm.model.md, sent.held, sent.counts]) Object.assign(data, { refNo: INPUT_REFERENCE_NO, Mode_Obj: undefined });
  const signature = await askSignature({ ...codeParams(codes), INPUT_REFERENCE_NO });
  await showUpload(fm, button, container, codes, sent, (next) => {
    next.addForm({ formId: SUMMARY, mode: 'view', direction: 'TOP' });
    if (signature) VYRREAUTHENTICATION.addReauthForm(next, signature);
  });
}

const showCharges = (fm: FormManager): void => {
  // The form has lines for five charges; the sum includes all of them.
  const inThousandths = Object.values(chargesMD(fm).chargesJSON ?? {}).map((amount) =>
    Math.round(Number(withoutCommas(String(amount))) * 1000),
  );
  const sum = inThousandths.reduce((all, amount) => all + amount, 0) / 1000;
  handleTransactionCharges(fm);
  change(fm, { set: { ALL_CHARGES: String(sum) }, hide: inThousandths.length && !isNaN(sum) ? [] : ['ALL_CHARGES'] });
};

/** The rules of every form with this summary. */
export const findings: Rules = {
  vyrpostmodelload: {
    form: (fm, reply: Row = {}) => {
      const whole = get(fm, 'DAILY_PAYMNT_LIMIT');
      // The bank may have named the whole limit only when the form was opened. Coming back from the summary, it is written out already.
      const limits: Limits = { ...(Number(whole) && { DAILY_PAYMNT_LIMIT: whole }), ...reply, ...reply.DETAIL };
      const BASE_CURRENCY = reply.UNIT_CCY || limits.BASE_CURRENCY;
      if (BASE_CURRENCY) setPaymentLimits(fm, { ...limits, BASE_CURRENCY });
    },
  },
  vyrafterinitialized: {
    form: (fm) => {
      if (!isPreconfirm(fm)) return;
      showCharges(fm);
      // Written in the user's format: in some, 415,000 yen would read as 415.
      change(fm, { set: { AMOUNT: formatNumberIn(get(fm, 'AMOUNT')) } });
      // A file of beneficiaries has neither amounts nor limits.
      const named = ['DEBIT_ACC_NO', 'PAY_ROLL_DATE'].filter((field) => get(fm, field));
      const empty = ['DEBIT_AVAIL_BAL', 'NO_OF_SUCCESS_TXN', 'AMOUNT', 'DAILY_PAYMNT_LIMIT', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT'].filter(
        (field) => !get(fm, field),
      );
      change(fm, { show: named, hide: [...empty, ...(Number(get(fm, 'NO_OF_FAILD_TXN')) ? [] : ['UPLOAD_FAULTS', 'WGT_FILE_FAULTS'])] });
    },
  },
  vyrbeforeload: { WGT_FILE_FAULTS: (fm) => ({ INPUT_REF_NO: get(fm, 'refNo') }) },
};
