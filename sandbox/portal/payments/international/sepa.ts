/*
 * Sets up the euro area transfer and answers its requests about registered beneficiaries. The form
 * shows the currency as fixed text and offers a choice of known accounts. One reply fills that
 * choice and the other returns the details of the account picked; both take their rows from
 * reached, so whatever is offered can also be found.
 */
import type { Codes } from '../../build';
import type { Call, Share } from '../../share';
import type { Fields } from '../../transactions';
import { section } from '../sections';
import { charges, foundBank, payees, toOthers } from '../to-others';

// Transfers in euros within the euro payments area.

const codes: Codes = ['PAYMNT', 'SEPACR', 'CRSEPT', 'PMNT_TRNFR'];
/**
 * SEPACR comes after the spread and so replaces any sub-product the request sent. The call itself
 * is copied, not changed.
 */
const reached = (call: Call): Fields[] => payees({ ...call, params: { ...call.params, INPUT_SUB_PRODUCT: 'SEPACR' } });

export const sepaTransfer: Share[] = [
  ...toOthers({
    id: 'FORM_PAYMNT_CRSEPT',
    container: 'CONTAINER_CRSEPT',
    title: ['Transfer in the euro area', 'تحويل في منطقة اليورو'],
    codes,
    payee: ['ADHOC', 'REGIS'],
    byBic: true,
    repeats: ['N', 'Y'],
    bank: [
      ...foundBank('SWIFT_CODE', ['BIC', 'رمز BIC'], 11),
      ['STATIC', 'CITY_NAME', ['City', 'المدينة']],
      ['STATIC', 'COUNTRY_NAME', ['Country', 'البلد']],
    ],
    deal: [],
    chosen: ['COMBO', 'INPUT_DEBIT_ORG_ACC_NO_M_SEPA', ['Or choose an account', 'أو اختر حساباً'], { includeSelectInd: 'Y' }],
    amount: [['STATIC', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة']]],
    more: [section('PAY_HOW', ['Charges', 'الرسوم'], ...charges)],
  }),
  {
    replies: {
      'GET_SEPA_ACCOUNTS CRSEPT': (call) => {
        // Both arrays come from the same rows and belong together by position: the account number,
        // then its label. "Sample" with an account ending in 3000 reads "Sample •••• 3000".
        const known = reached(call);
        return {
          success: 'true',
          SEPA_ACCOUNT_NO_MAP: known.map(({ BENE_ACC_NO }) => BENE_ACC_NO),
          SEPA_ACCOUNT_NO_CNTRY_MAP: known.map(
            ({ BENE_ACC_NO, ACCO_NAME }) => `${String(ACCO_NAME)} •••• ${String(BENE_ACC_NO).slice(-4)}`,
          ),
        };
      },
      'GET_BENEDEAILS_SEPA CRSEPT': (call) => {
        // Without a match the reply still succeeds but carries no details, and BENE_IBAN_NUMBER is
        // undefined.
        const row = reached(call).find(({ BENE_ACC_NO }) => BENE_ACC_NO === call.params.ACCOUNT_NUMBER);
        return { success: 'true', ...row, BENE_IBAN_NUMBER: row?.BENE_ACC_NO };
      },
    },
  },
];
