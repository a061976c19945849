import { container, form, list, needed, type Codes, type Item } from '../build';
import { bankRow, banks, countries } from '../data/banks';
import { beneficiaryRows } from '../data/beneficiaries';
import type { Rows, Share } from '../share';
import type { Pair } from '../words';
import { bankAnswers } from './banks';
import { from, hidden, references, section, when } from './sections';

const codes: Codes = ['PAYMNT', 'BKSRNT', 'CRRNTS', 'PMNT_TRNFR', 'OIBE'];

const beneficiaries: Rows = ({ user }) => beneficiaryRows(user.gcif).map((row) => ({
  ...row, MENUS_AVAILABLE: user.rights.includes('make') ? ['CNTX_INIT_DOMESTIC_FT'] : ['NONE'],
}));
const banksOf: Rows = ({ params }) => banks.filter(({ country }) => country === params.COUNTRY_CODE).map(bankRow);

const lookup = (widgetId: string, dsKeyColumnId: string) => ({
  widgetId, widgetProductCode: codes[0], widgetSubProductCode: codes[1], widgetFunctionCode: codes[2], dsKeyColumnId, columnType: 'string',
});
const currencies: Record<string, Pair> = { EUR: ['Euro', 'يورو'], USD: ['US dollar', 'دولار أمريكي'], GBP: ['Pound', 'جنيه إسترليني'] };

const to: Item = section('PAY_TO', ['To', 'إلى'],
  ['RADIO_GROUP', 'payee_type', undefined, { choices: { Registered: ['Registered beneficiary', 'مستفيد مسجل'], New: ['New beneficiary', 'مستفيد جديد'] } }],
  ['PANEL', 'BENE_INFO_REGISTERED', undefined, { ...hidden, items: [
    ['EDITABLE_LOOKUP', 'BENE_ACC_NO', ['Pay to', 'الدفع إلى'], needed(lookup('WGT_BENEFICIARIES', 'ACCO_NAME'))],
    ['STATIC', 'BENE_ACC_NAME', ['Name', 'الاسم']],
    ['STATIC', 'BENE_BANK', ['Bank', 'البنك']],
  ] }],
  ['PANEL', 'BENE_INFO_ADHOC', undefined, { ...hidden, items: [
    ['TEXT', 'BENE_AC_NAME', ['Name of the beneficiary', 'اسم المستفيد'], needed({ maxLength: 35 })],
    ['TEXT', 'BENE_AC_NO', ['Account number', 'رقم الحساب'], needed({ maxLength: 34 })],
    ['EDITABLE_LOOKUP', 'COUNTRY_LKP', ['Country of the bank', 'بلد البنك'], needed(lookup('WGT_BANK_COUNTRIES', 'UNIT_DESC'))],
    ['EDITABLE_LOOKUP', 'BENE_BANK_NAME', ['Bank of the beneficiary', 'بنك المستفيد'], needed(lookup('WGT_BANKS', 'BANK_NAME'))],
  ] }]);

const amount: Item = section('PAY_AMOUNT', ['Amount', 'المبلغ'],
  ['COMBO', 'INPUT_CREDIT_AMOUNT_CURR', ['Currency', 'العملة'], needed({ choices: currencies, includeSelectInd: 'Y' })],
  ['AMOUNT', 'INPUT_CREDIT_AMOUNT', ['Credit amount', 'المبلغ المودع'], needed({
    linkedCurrComp: 'INPUT_CREDIT_AMOUNT_CURR', integrallength: 13, appendCurrencyMode: 'SUFFIX',
  })],
  ['AMOUNT', 'INPUT_DEBIT_AMOUNT', ['Debit amount', 'المبلغ المخصوم'], needed({
    linkedCurrComp: 'INPUT_DEBIT_CURRENCY', integrallength: 13, appendCurrencyMode: 'SUFFIX',
  })],
  ['PANEL', 'DEFAULT_RATE_CONV', undefined, { ...hidden, items: [['STATIC', 'RATE_CONV_11', ['Exchange rate', 'سعر الصرف']]] }],
  ['COMBO', 'TST_OPTION', ['Clearing service', 'خدمة المقاصة'], { ...hidden, choices: { RTGS: ['Real time', 'فوري'], LLG: ['Batch', 'مجمع'] } }],
  ['COMBO', 'CHARGES_TO', ['Charges', 'الرسوم'], { ...hidden, choices: { OUR: ['We pay', 'علينا'], BEN: ['The beneficiary pays', 'على المستفيد'] } }],
  ['TEXT', 'CHARGE_ACC_NUMBER', ['Account for charges', 'حساب الرسوم'], hidden]);

/** A transfer to another bank of the country. */
export const domesticTransfer: Share[] = [
  list({
    widget: 'WGT_BENEFICIARIES', title: ['Beneficiaries', 'المستفيدون'], view: 'BENEFICIARY_LIST_VIEW', codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'],
    columns: [['ACCO_NAME', ['Name', 'الاسم']], ['BANK_NAME', ['Bank', 'البنك']], ['BENE_ACC_NO', ['Account', 'الحساب']]],
    rows: beneficiaries, menu: { CNTX_INIT_DOMESTIC_FT: ['Pay', 'الدفع'] },
  }),
  list({
    widget: 'WGT_BANK_COUNTRIES', title: ['Countries', 'البلدان'], codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'], columns: [['UNIT_DESC', ['Country', 'البلد']]],
    rows: () => Object.entries(countries).map(([code, name]) => ({ UNIT_DESC: name, COUNTRY_NAME: name, COUNTRY_CODE: code, UNIT_ID: code })),
  }),
  list({ widget: 'WGT_BANKS', title: ['Banks', 'البنوك'], codes: ['PAYMNT', 'BKSRNT', 'CRRNTS'], columns: [['BANK_NAME', ['Bank', 'البنك']]], rows: banksOf }),
  form({ id: 'FORM_PAYMNT_CRRNTS', title: ['Domestic transfer', 'تحويل محلي'], items: [from, to, amount, when(), references] }),
  container({
    id: 'FT_DOM_SBMT', form: 'FORM_PAYMNT_CRRNTS', codes,
    buttons: {
      SUBMIT: { label: ['Continue', 'متابعة'], action: 'SAVE_TXN', preconfirm: true, sign: true },
      SAVE_AS_DRAFT: { label: ['Save draft', 'حفظ كمسودة'], action: 'DRAFT_TXN' },
      SAVE_TEMP: { label: ['Save template', 'حفظ كنموذج'], action: 'SAVE_TEMP' },
      CLEAR: { label: ['Clear', 'مسح'], negative: true },
    },
  }),
  {
    functions: { CRBENE: { PRODUCT: 'PAYMNT', SUBPROD: 'BENE', FUNCTION: 'CRBENE' } },
    replies: {
      'VIEW_INIT_ACTION CRBENE': (call) => {
        const { params, user } = call;
        const check = bankAnswers[params.INPUT_MODE];
        if (check) return check(call);
        const found = beneficiaryRows(user.gcif).filter(({ OD_REF_NO }) => OD_REF_NO === params.INPUT_REFERENCE_NO);
        return { success: 'true', PARENT_VALUES: found, CHILD_VALUES: found };
      },
      'TST_INIT_ACTION CRRNTS': ({ params }) => ({ success: 'true', LLG_FLAG: Number(params.INPUT_CREDIT_AMOUNT) < 1000 ? 'Y' : 'N' }),
    },
    texts: {
      CASH: {
        ERR_SELECT_COUNTRY: ['Choose the country first.', 'اختر البلد أولاً.'],
        ERR_VALID_ACC_NUM: ['This account number is wrong.', 'رقم الحساب غير صحيح.'],
        'Please Enter Valid Account Number': ['This account number is wrong.', 'رقم الحساب غير صحيح.'],
        'Please enter the Deal Reference Number': ['Enter the reference of your deal.', 'أدخل مرجع الصفقة.'],
        ERR_CLEARING_SERVICE: ['Choose the clearing service.', 'اختر خدمة المقاصة.'],
        DEBIT_BENE_MAND_ERROR: ['Choose both accounts first.', 'اختر الحسابين أولاً.'],
      },
    },
    scriptSets: { IMPL_PAYMNT_CRRNTS: ['domestic.js'] },
  },
];
