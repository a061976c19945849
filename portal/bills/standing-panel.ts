// Whom a standing instruction pays. Each kind of payment has a part of the form, and some labels of its own.
import { text } from '../shell/ask';
import { get } from '../shell/fields';
import { change } from '../shell/form';
import type { FormManager } from '../../framework/forms/manager';

/**
 * Decides which part of the form a payment mode uses and how its code and account fields are
 * labelled. One table, keyed by mode, feeds the exported lookups for parts and labels.
 * formLabelHideDisplay reads them to switch the form over: it hides the parts, shows the one that
 * fits, sets the labels and the fields of special kinds, and finally copies the bank and writes
 * the texts that depend on the mode.
 */
interface Panel {
  form: 'TXN' | 'INST' | 'LOAN' | 'CARD' | 'IFT';
  /** The text above the bank's code. */
  code?: string;
}
/**
 * Five modes share this one object, so a change here reaches them together.
 */
const byBic: Panel = { form: 'TXN', code: 'LBL_SWIFT_CODE_BUTON' };
const panels: Record<string, Panel> = {
  BKSIFT: { form: 'IFT' },
  BKSIBT: { form: 'TXN' },
  POPDMC: { form: 'INST' },
  FRCYDD: { form: 'INST' },
  LOANPYM: { form: 'LOAN' },
  TCRDPAY: { form: 'CARD' },
  INDPAY: { form: 'TXN', code: 'LBL_IFSC_CODE' },
  UKSRNT: { form: 'TXN', code: 'LBL_BANK_SORT_CODE' },
  DFTMAL: { form: 'TXN', code: 'LBL_ACC_BANK_CODE' },
  MESRNT: byBic,
  SEPACR: byBic,
  UKCBFT: byBic,
  RMTIFT: byBic,
  DFTIDN: byBic,
};
/**
 * Typed by the form kinds, so a new kind doesn't compile until it has a label here.
 */
const accountLabels: Record<Panel['form'], string> = {
  TXN: 'LBL_SO_ACCOUNT',
  IFT: 'LBL_SO_ACCOUNT',
  CARD: 'LBL_SO_CARD',
  LOAN: 'LBL_SO_LOAN',
  INST: 'LBL_SO_DRAFT',
};

/** Fields that only this kind of payment shows. */
const extra: Record<string, string[]> = {
  DFTIDN: ['FORM_BENE_STATUS_VIEW', 'BENE_CTZN_STATUS', 'BENE_IND_TYPE', 'BENE_RES_STATUS'],
  DFTMAL: [
    'FORM_BENE_PROOF_VIEW',
    'FORM_ADDR_DTLS_VIEW',
    'PROOF_ID',
    'PROOF_VALUE',
    'ADDR_LINE1_VIEW',
    'ADDR_LINE2_VIEW',
    'ADDR_LINE3_VIEW',
  ],
};

const entries = <Value>(of: (panel: Panel) => Value): Record<string, Value> =>
  Object.fromEntries(Object.entries(panels).map(([mode, panel]) => [mode, of(panel)]));
/**
 * LOANPYM becomes the key LOANPYM_FORM with the value FORM_SOBENE_INFO_LOAN.
 */
export const getBeneFormIdforSubprod = (): Record<string, string> =>
  Object.fromEntries(Object.entries(panels).map(([mode, { form }]) => [`${mode}_FORM`, `FORM_SOBENE_INFO_${form}`]));
export const getIdentificationCodeLabel = (): Record<string, string> => entries(({ code }) => (code ? text(code) : ''));
export const getAccountNoLabel = (): Record<string, string> => entries(({ form }) => text(accountLabels[form]));
/** Field of a kind's part of the form <- field of the instruction. */
export const getBeneFieldsMap = (): Record<string, string> => ({ BENE_BANK_VIEW: 'BENE_BANK', BENE_BANK_INST: 'BENE_BANK' });

export function formLabelHideDisplay(fm: FormManager, mode: string): void {
  const forms = getBeneFormIdforSubprod();
  // Undefined for a mode that the table lacks; then the parts stay hidden.
  const shown = forms[`${mode}_FORM`];
  // Modes share parts, hence the Set. Hiding has to come first, or it would take away the part
  // that is shown next.
  change(fm, { hide: [...new Set(Object.values(forms))] });
  if (shown) change(fm, { show: [shown] });
  change(fm, { [['BKSIFT', 'BKSIBT'].includes(mode) ? 'hide' : 'show']: ['BENE_IDN_CODE'] });
  for (const [field, label] of [
    ['BENE_IDN_CODE', getIdentificationCodeLabel()[mode]],
    ['BENE_ACC_NO', getAccountNoLabel()[mode]],
  ]) {
    // A kind without a label of its own, such as LOANPYM for the bank's code, leaves the previous
    // text in place.
    if (label) fm.setLabel(field, label);
  }
  // Going from DFTMAL to DFTIDN hides the proof and address fields in the same pass that shows the
  // beneficiary's status.
  for (const [kind, fields] of Object.entries(extra)) change(fm, { [mode === kind ? 'show' : 'hide']: fields });
  change(fm, {
    set: {
      ...Object.fromEntries(Object.entries(getBeneFieldsMap()).map(([to, source]) => [to, get(fm, source)])),
      PAYMENT_MODE: mode,
      TI_DISC_TWO: `${text(`LBL_TI_DISC_${get(fm, 'INPUT_FUNCTION_CODE')}`)} - ${text(`LBL_${mode}`, 'PRODFUN')}.`,
    },
  });
}
