// One file with many payments: bulk payments, salaries, cheques. The template says how the file is laid out.
import { TRB } from '../../framework/core/bundles';
import { ask, codeParams, confirmed, request, save, type Codes } from '../shell/ask';
import { offer } from '../shell/choices';
import { change, defineForm, isComplete, lookup, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { sendFiles } from '../shell/steps';
import { confirmationButtons, getFileEncryptionFlag, showUpload, takeFile, type FileKind } from './core';
import type { FormManager } from '../../framework/forms/manager';

const CONTAINER = 'PAYMNT_UPLOAD_CONTAINER';
const CONFIRMATION = 'PAYMNT_UPLOAD_CONF_CONTAINER';

const get = (fm: FormManager, field: string): string => fm.model.getValue(field) ?? '';
const codesOf = (fm: FormManager, subProduct = get(fm, 'SUBPRODUCT_CODE')): Codes =>
  ({ product: 'PAYMNT', subProduct, function: 'BULKUP', page: 'BLK_UPLOAD' });
const always = { INPUT_LANGUAGE_ID: 'en_US', IGNORE_MASKING: true };

const lists: FileKind = { types: ['txt', 'xls', 'xml'], refusal: 'PROPER_FILE_TYPE' };
const fileKinds: Record<string, FileKind> = {
  BULKPAY: lists, SALPAY: lists, CHQUPL: lists, WPSUP: { types: ['SIF'], refusal: 'WPS_FORMAT_ERR', anyCase: true },
};

const debit = {
  DEBIT_ACC_NO: 'INPUT_ORG_ACC_NO', DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY', PAYROLL_CURRENCY: 'INPUT_DEBIT_CURRENCY', DEBIT_ACC_NAME: 'ACCO_NAME',
  DEBIT_ALIAS_NAME: 'ALIAS_NAME', DEBIT_ACC_TYPE: 'ACC_TYPE_DESC', DEBIT_BANK: 'BANK_NAME', DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY', DEBIT_AVAIL_BAL: 'INPUT_AVAILABLE_BAL', DEBIT_AVAIL_CREDIT: 'AVAILABLE_CREDIT',
};
const debitFields = Object.keys(debit);

const account: Rules = lookup('DEBIT_ACC_NO', {
  fill: debit, clear: { empty: debitFields, unmark: ['DEBIT_ACC_NO'] },
  params: (fm) => (get(fm, 'COUNTRY_NAME_FILEUP')
    ? { ...codeParams(codesOf(fm)), INPUT_BENE_COUNTRY: get(fm, 'COUNTRY'), BALANCE_REQUIRED: true } : undefined),
});

const ofKind = ['FILE_UPLOAD_TYPE_BULK', 'PRL_UPL_DEBIT_INFO_BULK', 'PAYROLL_TXT_PYMNT_BULK', 'NOTES_MAND', 'NOTES_COND', 'TI_DISC'];

/** How the form begins: as a template, as a new upload, or with one that the user has sent already. */
const begin: Rule = (fm) => {
  const { isTemplateView, BACKCONFIRM, PRECONFIRM } = fm.additionalConfig ?? {};
  change(fm, { set: { DEBIT_TYPE: 'Single' } });
  if (isTemplateView === 'Y') return change(fm, { hide: ['TEMPLATES', 'TERMS_N_COND'] });
  if (PRECONFIRM === 'Y') return change(fm, { show: ofKind, hide: ['TEMPLATES', 'FILE_UPLOAD_COMBO'] });
  if (BACKCONFIRM !== 'Y') return change(fm, { set: { TI_DISC: 'DISC' }, disable: ['PAY_ROLL_DATE'], hide: ['FORM_LIMIT_CUTOFF'] });
  change(fm, { show: ofKind });
  if (get(fm, 'SUBPRODUCT_CODE') !== 'CHQUPL') return;
  // The cheques in the file bear this date.
  const date = get(fm, 'PAY_ROLL_DATE');
  fm.setMaxValue('PAY_ROLL_DATE', date);
  change(fm, { least: { PAY_ROLL_DATE: date } });
};

const firstRequest = (fm: FormManager): Row => {
  const { PRECONFIRM, BACKCONFIRM } = fm.additionalConfig ?? {};
  if (PRECONFIRM !== 'Y' && BACKCONFIRM !== 'Y') return request(codesOf(fm), 'INIT_ACTION', always);
  return request(codesOf(fm), 'INIT_FILE', {
    ...always, TXN_TYPE: get(fm, 'TXN_TYPE_KEY'), CORE_CIF: get(fm, 'CORE_CIF'), TEMPLATE_NAME: get(fm, 'TEMP_NAME_KEY'), UNIT_CRIT: get(fm, 'UNIT_VALUE'),
  });
};

async function loadTypes(fm: FormManager): Promise<void> {
  const { TXN_TYPES } = await ask<Row>(codesOf(fm), 'TXNTYPE_LOAD', always);
  offer(fm, 'TXN_TYPE', TXN_TYPES, 'TXN_TYPE', 'TXN_TYPE_DESC');
}

async function loadTemplates(fm: FormManager): Promise<void> {
  const more = { ...always, CORE_CIF: get(fm, 'CORE_CIF'), TXN_TYPE: get(fm, 'TXN_TYPE'), UNIT_CRIT: get(fm, 'UNIT_VALUE') };
  const type = get(fm, 'TXN_TYPE');
  // All kinds of files share the templates of bulk payments.
  const { TEMPLATE_DETAILS } = await ask<Row>(codesOf(fm, 'BULKPAY'), 'TEMPNAME_LOAD', more);
  if (type !== get(fm, 'TXN_TYPE')) return;
  offer(fm, 'TEMP_NAME', TEMPLATE_DETAILS, 'TEMPLATE_ID', 'TEMPLATE_NAME');
  const { configObject: menu } = fm.additionalConfig ?? {};
  if (menu) Object.assign(menu, { subProductCode: get(fm, 'SUBPRODUCT_CODE'), productCode: 'PAYMNT' });
  await getFileEncryptionFlag(fm, 'FUNCTION_CODE');
}

/** What the file itself says of account and date, the form doesn't ask for. */
async function adjustToTemplate(fm: FormManager): Promise<void> {
  const { FIELD_DETAIL: inFile = {} } = await ask<Row>(codesOf(fm), 'INIT_UPLOAD', { ...always, TEMPLATE_NAME: get(fm, 'TEMP_NAME') });
  const asked = (isInFile: unknown, fields: string[]) => change(fm, isInFile === 'Y' ? { disable: fields, hide: fields } : { enable: fields, show: fields });
  asked(inFile.DEBIT_ACC_NO, ['DEBIT_ACC_NO']);
  asked(inFile.VALUE_DATE, ['PAY_ROLL_DATE']);
}

const chooseKind: Rule = (fm, kind) => {
  if (!Object.hasOwn(fileKinds, kind)) return;
  const unused = ['UPLOAD_TYPE', 'DEBIT_BALANCE_AS_OF', ...(kind === 'WPSUP' ? ['DEBIT_TYPE'] : [])];
  change(fm, { set: { SUBPRODUCT_CODE: kind }, show: ofKind, hide: unused, disable: unused });
  return loadTypes(fm);
};

const showTemplate: Rule = (fm) => {
  const TEMP_NAME = get(fm, 'TEMP_NAME');
  if (!TEMP_NAME.trim()) return change(fm, { mark: { TEMP_NAME: 'MAND_TEMP_NAME' }, focus: 'TEMP_NAME' });
  const hide = [get(fm, 'TXN_TYPE') === 'WPS' ? 'TEMP_WIDGET' : 'TEMP_WIDGET_WPS'];
  return openForm({ form: 'FRM_PAYROLL_SARIETEMP', container: 'CONTAINER_TEMPLATE', mode: 'view', extra: { TEMP_NAME }, first: { hide } });
};

const register: Step = async (fm, button) => {
  const codes = codesOf(fm);
  const data = { JSON_DATA: JSON.stringify(fm.getModelData()), JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' };
  await showUpload(fm, button, CONFIRMATION, codes, await save<Row>(codes, 'SUBMIT_FILE', data));
};

const cleared: Step = (fm) => {
  const { BACKCONFIRM } = fm.additionalConfig;
  for (const field of ['TXN_TYPE', 'TEMP_NAME']) offer(fm, field, [], '');
  fm.resetUploadPanel();
  change(fm, {
    [BACKCONFIRM === 'Y' ? 'empty' : 'reset']: ['TI_DISC'], unmark: ['DEBIT_ACC_NO', 'PAY_NARRATION', 'COUNTRY_NAME_FILEUP'],
    disable: ['PAY_ROLL_DATE'], hide: ['FORM_LIMIT_CUTOFF', 'DAILY_PAYMNT_LIMIT', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT'],
  });
  change(fm, { empty: [...debitFields, 'PAY_ROLL_DATE', 'PAY_NARRATION', 'TXN_TYPE', 'COUNTRY_NAME_FILEUP'] });
};

defineForm({
  formId: 'FORM_PAYMNT_FILE_UPLOAD',
  on: {
    ...account,
    vyrpreinitialize: { form: begin },
    vyrpremodelload: { form: firstRequest },
    vyrpostmodelload: { form: (_fm, reply) => reply.DETAIL },
    vyrafterinitialized: { form: (fm) => (get(fm, 'SUBPRODUCT_CODE') && !get(fm, 'TXN_TYPE') ? loadTypes(fm) : undefined) },
    vyrchange: {
      FILE_UPLOAD_COMBO: chooseKind,
      TXN_TYPE: [(fm, key) => change(fm, { set: { TXN_TYPE_KEY: key } }), loadTemplates],
      TEMP_NAME: [{ empty: debitFields, unmark: ['DEBIT_ACC_NO'] }, (fm, key) => change(fm, { set: { TEMP_NAME_KEY: key } }), adjustToTemplate],
    },
    vyrclick: { TEMPLATES: showTemplate },
    beforefileadd: { FILEUPLOAD_NAME: takeFile((fm) => fileKinds[get(fm, 'SUBPRODUCT_CODE')]) },
  },
  buttons: {
    [CONTAINER]: {
      SUBMIT: [(fm) => isComplete(fm), sendFiles, register],
      CLEAR: [() => confirmed('LBL_CONFIRM_CLEAR', 'LBL_MESSAGE', TRB.CUSER), cleared],
    },
  },
});
confirmationButtons(CONFIRMATION);
