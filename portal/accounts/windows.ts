// An account and a loan at a desk where the bank describes no forms for their details.
import { binding } from '../../framework/core/binding';
import { text } from '../shell/ask';
import { item, section, readOnly } from '../payments/windows/items';
import { likeForm } from '../payments/windows/like-form';
import { accountWindow, loanWindow } from '../payments/windows/others';
import './detail';
import './loans';
import type { ItemMetadata } from '../../framework/forms/items';
import type { OwnWindow } from '../payments/windows/stand-in';

const amounts = (linkedCurrComp: string, ...ids: string[]): ItemMetadata[] =>
  ids.map((itemId) => item('STATIC_AMOUNT', itemId, { linkedCurrComp, appendCurrencyMode: 'SUFFIX' }));
const choices = ({ forms: [{ form }] }: OwnWindow, itemId: string, ...keys: string[]): ItemMetadata =>
  item('COMBO', itemId, { includeSelectInd: 'Y', addData: keys.map((rawKey) => ({ rawKey, rawValue: text(`LBL_${rawKey}`, form) })) });
const option = (itemType: string, itemId: string, key: string, value = key): ItemMetadata =>
  item(itemType, itemId, { displayNmKey: '', rawKeys: [key], rawValues: [value] });
const list = (itemId: string, widgetId: string): ItemMetadata => item('WIDGETPANEL', itemId, { displayNmKey: '', widgetId });

likeForm(
  accountWindow,
  [
    section(
      'BALANCE_FS',
      ...amounts('OD_CCY_CODE', 'AVAIL_BAL_INFO', 'CURRENT_BAL', 'CREDIT_LINE', 'RESERVED_BALANCE', 'FLOOD_AMOUNT'),
      item('HYPERLINK', 'REFRESH_BALANCE'),
    ),
    section(
      'STATEMENT_FS',
      option('RADIO_GROUP', 'RADIO_FIRST', 'PERIOD'),
      choices(accountWindow, 'FILTER_COMBO', 'DT1', 'DT2', 'DT3', 'DT4', 'DT5'),
      option('RADIO_GROUP', 'RADIO_SECOND', 'DATES'),
      item('DATE', 'FILTER_FROMDATE'),
      item('DATE', 'FILTER_TODATE'),
      list('ACCOUNT_TXN_SUM', 'WGT_ACCOUNT_TXN_SUM'),
      choices(accountWindow, 'FILTER_DOWNLOAD', 'PDF', 'XLS', 'OFX'),
    ),
    section('ACCOUNT_FS', ...readOnly('OD_ACC_NAME', 'OD_ACC_NO', 'OD_IBAN_ACC_NO', 'BANKNAME', 'BRANCH_NAME', 'COUNTRY')),
    item('HIDDEN', 'OD_CCY_CODE', { displayNmKey: '' }),
  ],
  ['STATEMENT'],
  { tools: { help: () => binding().openHelp?.('Account_Details_Help.htm') } },
);

likeForm(
  loanWindow,
  [
    section(
      'LOAN_FS',
      ...readOnly('RES_FIRST_NAME', 'RES_LEGACY_NO', 'RES_LOAN_TYPE', 'RES_INT_RATE', 'RES_ACC_OPEN_DT', 'RES_CLOSE_DT'),
      ...amounts('RES_CCY_CD', 'RES_OUTSTAND_LOAN_AMT', 'RES_LIMIT', 'RES_OVERDUE_AMT'),
    ),
    section(
      'LOAN_PAY_FS',
      ...amounts('RES_CCY_CD', 'RES_NXT_PAYMENT_AMT', 'RES_LST_PAYMENT_AMT'),
      ...readOnly('RES_NXT_PAYMENT_DT', 'RES_FRQ', 'RES_NO_INST_PAID', 'RES_TERM'),
      option('CHECKBOX_GROUP', 'OWN_DATES', 'OWN_DATES_Y', 'Y'),
      choices(loanWindow, 'FILTER_COMBO', 'Current Month', 'Last Month', 'Last 12 Months'),
      item('DATE', 'DATE1'),
      item('DATE', 'DATE2'),
      list('LOAN_TXN_SUM', 'WGT_LOAN_TXN'),
    ),
    item('HIDDEN', 'RES_CCY_CD', { displayNmKey: '' }),
  ],
  [],
);
