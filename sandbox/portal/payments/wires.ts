/*
 * Declares the windows for wires within the United States and abroad, with a list of
 * beneficiaries, the entries of an account's row menu and two replies. `wire` builds both windows
 * from one layout, and its arguments carry what differs between them. Everything is flattened into
 * one list of shares when the module loads; only the replies run per request.
 */
import { container, form, list, needed, rowMenu, type Codes, type Item } from '../build';
import type { Share } from '../share';
import type { Pair } from '../words';
import { between as banksBetween } from './international/telegraphic';
import { workOutSchedule } from './schedules';
import { from, references, section, sides, transferButtons, when } from './sections';
import { amounts, lookup, payees } from './to-others';

// Payments by wire, within the United States and abroad.

const bearers: Record<string, Pair> = {
  'Pay In Full': ['We pay: the whole amount arrives', 'علينا: يصل المبلغ كاملاً'],
  BEN: ['Taken from the amount', 'تُخصم من المبلغ'],
};
/**
 * Only the wire abroad has this section. Its combo lists no choices here: the `INTER_BANK WRIFT`
 * reply below works them out from the payee's BIC. That helper is imported as `banksBetween`
 * because this constant takes the name `between`.
 */
const between: Item = section(
  'INTER_BANK_DETAILS',
  ['Bank in between', 'البنك الوسيط'],
  ['COMBO', 'BANK_NAME', ['Bank', 'البنك'], { includeSelectInd: 'Y' }],
  ['STATIC', 'BENE_BNK_BRNH', ['Branch', 'الفرع']],
  ['STATIC', 'BENE_COUNTRY', ['Country', 'البلد']],
  ['STATIC', 'BENE_BANK_SWIFT_CODE', ['BIC', 'رمز BIC']],
);

/**
 * Gives two shares, the form and the container that refers to it by the same `id`, so callers must
 * spread the result. Items in `routing` join the payee's section, while `more` takes whole
 * sections that follow it. `from`, `references` and the entries of `sides` are the same objects in
 * both windows, so changing one in place would change both.
 */
const wire = (id: string, containerId: string, title: Pair, codes: Codes, routing: Item[], ...more: Item[]): Share[] => [
  form({
    id,
    title,
    items: [
      from,
      section(
        'PAY_TO',
        ['To', 'إلى'],
        ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_PAYEES', 'ACCO_NAME', codes))],
        ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
        ['STATIC', 'BENE_BANK', ['Bank', 'البنك']],
        ...routing,
      ),
      ...more,
      amounts(...sides),
      section(
        'PAY_HOW',
        ['Charges', 'الرسوم'],
        ['COMBO', 'CHARGES_TO', ['Who pays the charges', 'من يتحمل الرسوم'], { choices: bearers, includeSelectInd: 'Y' }],
        ['STATIC', 'CHARGE_ACC_NUMBER', ['Account for charges', 'حساب الرسوم'], { visibleInd: 'N' }],
      ),
      when(),
      references,
    ],
  }),
  container({ id: containerId, form: id, codes, buttons: transferButtons() }),
];

/**
 * The domestic wire adds a numeric routing number of at most nine characters; the wire abroad
 * passes no routing items but adds the section for the bank in between.
 */
export const wires: Share[] = [
  ...wire(
    'FORM_PAYMNT_WIRE_DOMES',
    'CONTAINER_WIRE_DOMES',
    ['Wire in the United States', 'حوالة داخل الولايات المتحدة'],
    ['PAYMNT', 'WISIBT', 'WRIBT', 'PMNT_TRNFR'],
    [['TEXT', 'ABA_NUMBER', ['Routing number of the bank', 'رقم توجيه البنك'], needed({ maxLength: 9, vType: 'NUMERIC' })]],
  ),
  ...wire(
    'FORM_PAYMNT_WIRE_INTER',
    'CONTAINER_WIRE_INTER',
    ['Wire abroad', 'حوالة إلى الخارج'],
    ['PAYMNT', 'WISIFT', 'WRIFT', 'PMNT_TRNFR'],
    [],
    between,
  ),
  list({
    widget: 'WGT_BENEDM_LKUP',
    title: ['Beneficiaries', 'المستفيدون'],
    codes: ['PAYMNT', 'WISIBT', 'WRIBT'],
    rows: payees,
    columns: [
      ['ACCO_NAME', ['Name', 'الاسم']],
      ['BANK_NAME', ['Bank', 'البنك']],
      ['BENE_ACC_NO', ['Account', 'الحساب']],
    ],
  }),
  rowMenu('WGT_OWN_ACCOUNTS', {
    CNTX_DOMESTIC_TRANSFER: { label: ['Domestic transfer', 'تحويل محلي'], needs: 'SAVE_TXN' },
    CNTX_INBANK_TRANSFER: { label: ['Transfer within the bank', 'تحويل داخل البنك'], needs: 'SAVE_TXN' },
    CNTX_INDIA_TRANSFER: { label: ['Transfer in India', 'تحويل داخل الهند'], needs: 'SAVE_TXN' },
    CNTX_WIRE_DOMES: { label: ['Wire in the United States', 'حوالة داخل الولايات المتحدة'], needs: 'SAVE_TXN' },
    CNTX_WIRE_INTER: { label: ['Wire abroad', 'حوالة إلى الخارج'], needs: 'SAVE_TXN' },
  }),
  {
    replies: {
      'CALC_NOPLPD PAYMNT': workOutSchedule,
      // A bank of another country than the payee's may pass the money on.
      'INTER_BANK WRIFT': ({ params: { BENE_SWIFT_CODE } }) => ({ success: 'true', INTER_BANK_LIST: banksBetween(BENE_SWIFT_CODE) }),
    },
    texts: { CASH: { LBL_ACCOUNT_IBAN_NUMBER: ['Account or IBAN', 'رقم الحساب أو الآيبان'] } },
  },
];
