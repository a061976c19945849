/*
 * Offers payments from accounts that the user holds elsewhere. Each request reads the external
 * accounts from the ledger anew and maps them to the field names of payment forms, so no state is
 * kept here. The account picker lists these rows, and the two replies search them for the chosen
 * account, one to prefill the form and one to show the balance. The fields for the receiving bank
 * and the bank in between are shared with cross-payment.
 */
import { currencyFrom, list, needed, type Codes } from '../../build';
import { externalRows } from '../../data/holdings';
import type { Rows, Share } from '../../share';
import type { Fields } from '../../transactions';
import { words, type Words } from '../../words';
import { section } from '../sections';
import { dates } from '../shared';
import { charges, currency, lookup, toOthers } from '../to-others';
import { bank, between } from './cross-payment';

// Payments from accounts at other banks. Our bank only passes the order on, so none of the money here moves.

const codes: Codes = ['PAYMNT', 'RMTIFT', 'RMIFT', 'PMNT_TRNFR'];

/** An account as payment forms take it. */
const payingAccount = ({
  OD_PORTAL_ACC_NO,
  EXT_ACC_NAME,
  EXT_ACC_NUMBER,
  EXT_CURRENCY,
  EXT_AVAILABLE_BALANCE_AMT,
  EXT_BANK_NAME,
}: Fields): Fields => {
  // The cast is not checked at run time: a row without a name in both languages would fail here or
  // show "undefined" in the label.
  const { english, arabic } = EXT_ACC_NAME as Words;
  // The bare amount and currency, with no grouping or rounding: 1200 and EUR give "1200 EUR".
  const balance = `${String(EXT_AVAILABLE_BALANCE_AMT)} ${String(EXT_CURRENCY)}`;
  // INPUT_DEBIT_ACC_NO is the portal's own number and the key by which found searches. The number
  // at the other bank appears only within the label, where "Main" and 123 give "Main 123". Country
  // and unit are the same for every account.
  return {
    INPUT_ORG_ACC_NO: words(`${english} ${String(EXT_ACC_NUMBER)}`, `${arabic} ${String(EXT_ACC_NUMBER)}`),
    INPUT_DEBIT_ACC_NO: OD_PORTAL_ACC_NO,
    ACCO_NAME: EXT_ACC_NAME,
    INPUT_DEBIT_CURRENCY: EXT_CURRENCY,
    CURR_AVAIL_BAL_AMT: EXT_AVAILABLE_BALANCE_AMT,
    INPUT_AVAILABLE_BAL: balance,
    BANK_NAME: EXT_BANK_NAME,
    COUNTRY_CODE: 'DE',
    UNIT_ID: '001',
  };
};
/**
 * Rows are requested by the gcif of the user in the call, and both the picker and the search below
 * go through here.
 */
const accounts: Rows = ({ ledger, user }) => externalRows(ledger, user.gcif).map(payingAccount);
/**
 * Gives undefined when no account has the number, so callers must be ready for that.
 */
const found = (call: Parameters<Rows>[0]): Fields | undefined =>
  accounts(call).find(({ INPUT_DEBIT_ACC_NO }) => INPUT_DEBIT_ACC_NO === call.params.INPUT_DEBIT_ACC_NO);

/**
 * The form brings its own section for the paying account, because the picker has to read
 * WGT_REMOTE_ACCOUNTS. The lookup takes INPUT_ORG_ACC_NO, the label made above, while the replies
 * depend on INPUT_DEBIT_ACC_NO.
 */
export const remoteTransfer: Share[] = [
  ...toOthers({
    id: 'FORM_PAYMNT_RMIFT_MT',
    container: 'CONTAINER_RMIFT_MT',
    title: ['Payment from another bank', 'دفع من بنك آخر'],
    codes,
    payee: ['ADHOC', 'REGIS'],
    registeredOnly: true,
    repeats: ['N', 'Y'],
    bank,
    deal: [],
    paysFrom: section(
      'PAY_FROM',
      ['From', 'من'],
      [
        'EDITABLE_LOOKUP',
        'INPUT_DEBIT_ORG_ACC_NO',
        ['Pay from', 'الدفع من'],
        needed(lookup('WGT_REMOTE_ACCOUNTS', 'INPUT_ORG_ACC_NO', codes)),
      ],
      ['STATIC', 'INPUT_DEBIT_BANK', ['Bank', 'البنك']],
      ['STATIC', 'INPUT_AVAILABLE_BAL', ['Available', 'المتاح']],
    ),
    amount: [currency('EUR', 'USD', 'GBP', 'INR', 'AED', 'KWD', 'JPY', 'CHF'), ['LABEL', 'RATE_CONV_13', undefined, { visibleInd: 'N' }]],
    more: [between, section('PAY_HOW', ['Charges', 'الرسوم'], ...charges)],
  }),
  list({
    widget: 'WGT_REMOTE_ACCOUNTS',
    title: ['Accounts at other banks', 'حسابات لدى بنوك أخرى'],
    codes: ['PAYMNT', 'RMTIFT', 'RMIFT'],
    rows: accounts,
    columns: [
      ['INPUT_ORG_ACC_NO', ['Account', 'الحساب']],
      ['CURR_AVAIL_BAL_AMT', ['Available', 'المتاح'], 'amount', currencyFrom('INPUT_DEBIT_CURRENCY')],
    ],
  }),
  {
    replies: {
      'INIT_ACTION RMIFT': (call) => {
        // The form may open before an account is chosen; the empty object then leaves
        // INPUT_ORG_ACC_NO undefined, and only the dates are returned. With an account, the four
        // fields taken out here go back under the names this form uses, and the rest, such as the
        // balance, passes through unchanged.
        const { INPUT_ORG_ACC_NO, ACCO_NAME, BANK_NAME, COUNTRY_CODE, ...row } = found(call) ?? {};
        return {
          success: 'true',
          ...dates(),
          INPUT_VALUE_DATE: dates().CURRENT_BUSINESS_DATE,
          ...(INPUT_ORG_ACC_NO !== undefined && {
            ...row,
            INPUT_DEBIT_ORG_ACC_NO: INPUT_ORG_ACC_NO,
            INPUT_DEBIT_ACC_NAME: ACCO_NAME,
            INPUT_DEBIT_BANK: BANK_NAME,
            REQ_COUNTRY_CODE: COUNTRY_CODE,
            INPUT_DEBIT_AMOUNT_CURR: row.INPUT_DEBIT_CURRENCY,
          }),
        };
      },
      'GET_ACC_BALANCE RMIFT': (call) => {
        // An unknown account is answered with an empty list and a count of 0, not as a failure.
        // List and count must agree.
        const row = found(call);
        return { success: 'true', response: { value: { ALL_RECORDS: row ? [row] : [], TOTAL_COUNT: row ? 1 : 0 } } };
      },
    },
    texts: {
      CASH: {
        LBL_RMIFT_RATE_CONV_MSG: ['The other bank converts at its own rate when it pays.', 'يحوّل البنك الآخر بسعره الخاص عند الدفع.'],
      },
    },
  },
];
