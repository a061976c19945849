// Sends a file with many payments: bulk payments, salaries, cheques. A template says how the file is laid out.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { balanceOf } from '../payments/core/amounts/texts';
import { getTxnChargesDtls } from '../payments/core/amounts/charges';
import { answerTo } from '../shell/answers';
import { ask, codeParams, confirmed, request, text, type Codes } from '../shell/ask';
import { usualSummary } from '../shell/bars';
import { offer } from '../shell/choices';
import { get } from '../shell/fields';
import {
  change,
  defineForm,
  isComplete,
  join,
  lookup,
  type Fill,
  type Patch,
  type Row,
  type Rule,
  type Rules,
  type Step,
} from '../shell/form';
import { openForm } from '../shell/open';
import { renewed } from '../shell/renewed';
import { opened, savedTransaction } from '../shell/saved';
import { sendFiles } from '../shell/steps';
import {
  confirmationButtons,
  dropOtherFiles,
  getFileEncryptionFlag,
  makeRoom,
  oneFile,
  plainConfirmation,
  register,
  setEncryptionIndicator,
  takeFile,
  type FileKind,
} from './core';
import { findings, showFindings } from './findings';
import { byCountry, fileImport } from '.';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

interface PaymentFile {
  form: string;
  container: string;
  confirmation: string;
  /** The files that the form takes; nothing until a kind is chosen. */
  kindOf(fm: FormManager): FileKind | undefined;
  /** The sub-product under which the bank has the templates. */
  templates: string;
  /** The parameters for a new upload's first values, if they aren't the usual ones. */
  asks?(fm: FormManager): Row;
  /** A step before the file is sent. */
  before?: Step;
  /** What becomes of it once it is confirmed, if it isn't checked by others. */
  confirm?: typeof plainConfirmation;
  on?: Rules;
}

export const codesOf = (fm: FormManager, subProduct = get(fm, 'SUBPRODUCT_CODE')): Codes => ({
  product: 'PAYMNT',
  subProduct,
  function: get(fm, 'FUNCTION_CODE') || 'BULKUP',
  page: 'BLK_UPLOAD',
});
const always = { INPUT_LANGUAGE_ID: 'en_US', IGNORE_MASKING: true };

const debit: Fill = {
  DEBIT_ACC_NO: 'INPUT_ORG_ACC_NO',
  DEBIT_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  PAYROLL_CURRENCY: 'INPUT_DEBIT_CURRENCY',
  DEBIT_ACC_NAME: 'ACCO_NAME',
  DEBIT_ALIAS_NAME: 'ALIAS_NAME',
  DEBIT_ACC_TYPE: 'ACC_TYPE_DESC',
  DEBIT_BANK: 'BANK_NAME',
  DEBIT_BRANCH: 'INPUT_DEBIT_BRANCH',
  DEBIT_COUNTRY: 'INPUT_DEBIT_COUNTRY',
  DEBIT_AVAIL_BAL: (row) => balanceOf(row, 'INPUT_AVAILABLE_BAL'),
  DEBIT_AVAIL_CREDIT: (row) => balanceOf(row, 'AVAILABLE_CREDIT'),
};
const debitFields = Object.keys(debit);
const accountShown = ['DEBIT_ACC_NO', 'DEBIT_CURRENCY', 'DEBIT_ALIAS_NAME', 'DEBIT_ACC_NAME', 'DEBIT_AVAIL_BAL', 'DEBIT_ACC_TYPE'];
const { DEBIT_AVAIL_BAL, DEBIT_AVAIL_CREDIT } = debit;
/** A file that was rejected may be corrected on another day: its account says what it holds then. */
const renewBalance = renewed('DEBIT_ACC_NO', (fm, row) => row.INPUT_ORG_ACC_NO === get(fm, 'DEBIT_ACC_NO'), {
  DEBIT_AVAIL_BAL,
  DEBIT_AVAIL_CREDIT,
});

const country: Rules = lookup('COUNTRY_NAME_FILEUP', { fill: { COUNTRY_NAME_FILEUP: 'COUNTRY_NAME', COUNTRY: 'COUNTRY_CODE' } });
const account: Rules = lookup('DEBIT_ACC_NO', {
  fill: debit,
  clear: { empty: debitFields, unmark: ['DEBIT_ACC_NO'] },
  params: (fm) =>
    get(fm, 'COUNTRY_NAME_FILEUP')
      ? { ...codeParams(codesOf(fm)), INPUT_BENE_COUNTRY: get(fm, 'COUNTRY') || get(fm, 'COUNTRY_NAME_FILEUP'), BALANCE_REQUIRED: true }
      : undefined,
});

/**
 * `isConfirmed`: in the summary. `isKnown`: whether the bank has the file already,
 * because the form is the summary, comes back from it, or opens a saved upload.
 */
const isConfirmed = (fm: FormManager): boolean => opened(fm).PRECONFIRM === 'Y';
const isSaved = (fm: FormManager): boolean => Boolean(get(fm, 'Mode_Obj'));
const isKnown = (fm: FormManager): boolean => isConfirmed(fm) || isSaved(fm) || opened(fm).BACKCONFIRM === 'Y';

const isTemplate = (fm: FormManager): boolean => opened(fm).isTemplateView === 'Y';

/** The chosen template. It says which answers are in the file itself. */
const templateOf = new WeakMap<FormManager, Row>();
const isInFile = (fm: FormManager, field: 'DEBIT_ACC_NO' | 'VALUE_DATE'): boolean => templateOf.get(fm)?.[field] === 'Y';

const hasKind = (fm: FormManager): boolean => Boolean(get(fm, 'SUBPRODUCT_CODE'));
/** If the kind was chosen in the menu, the form doesn't ask for it. */
const asksForKind = (fm: FormManager): boolean => !isConfirmed(fm) && (!hasKind(fm) || Boolean(get(fm, 'FILE_UPLOAD_COMBO')));
const shown: States = {
  ...whileSo(hasKind, 'FILE_UPLOAD_TYPE_BULK', 'PAYROLL_TXT_PYMNT_BULK', 'NOTES_MAND', 'NOTES_COND'),
  PRL_UPL_DEBIT_INFO_BULK: (fm) => hasKind(fm) && !isInFile(fm, 'DEBIT_ACC_NO'),
  FILE_UPLOAD_COMBO: asksForKind,
  TI_DISC: (fm) => hasKind(fm) && !isConfirmed(fm),
  TEMPLATES: (fm) => !isTemplate(fm) && !isConfirmed(fm),
  TERMS_N_COND: (fm) => !isTemplate(fm),
  FORM_LIMIT_CUTOFF: (fm) => isKnown(fm) && !isConfirmed(fm),
  FILE_TYPES: (fm) => !isConfirmed(fm) && get(fm, 'FILE_TYPES'),
  UPLOAD_TYPE: (fm) => !hasKind(fm),
  DEBIT_BALANCE_AS_OF: (fm) => !hasKind(fm),
  DEBIT_TYPE: (fm) => get(fm, 'SUBPRODUCT_CODE') !== 'WPSUP',
  ...whileSo((fm) => !isInFile(fm, 'DEBIT_ACC_NO'), ...accountShown),
  PAY_ROLL_DATE: (fm) => !isInFile(fm, 'VALUE_DATE'),
};
const enabled: States = {
  DEBIT_TYPE: () => false,
  PAY_ROLL_DATE: (fm) => get(fm, 'TEMP_NAME'),
  PAY_NARRATION: (fm) => get(fm, 'SUBPRODUCT_CODE') !== 'CHQUPL',
};

const firstRequest = (fm: FormManager, more: Row = {}): Row => {
  if (!isKnown(fm)) return request(codesOf(fm), 'INIT_ACTION', { ...always, ...more });
  return request(codesOf(fm), 'INIT_FILE', {
    ...always,
    TXN_TYPE: get(fm, 'TXN_TYPE_KEY') || get(fm, 'TXN_TYPE'),
    CORE_CIF: get(fm, 'CORE_CIF'),
    TEMPLATE_NAME: get(fm, 'TEMP_NAME_KEY'),
    UNIT_CRIT: get(fm, 'UNIT_VALUE'),
    // The unit whose limits show.
    UNIT_VALUE: get(fm, 'UNIT_VALUE'),
  });
};

async function loadTypes(fm: FormManager): Promise<void> {
  const reply = await answerTo(fm, ['SUBPRODUCT_CODE'], () => ask<Row>(codesOf(fm), 'TXNTYPE_LOAD', always));
  if (reply) offer(fm, 'TXN_TYPE', reply.TXN_TYPES, 'TXN_TYPE', 'TXN_TYPE_DESC');
}

const loadTemplates =
  (templates: string) =>
  async (fm: FormManager): Promise<void> => {
    const type = get(fm, 'TXN_TYPE');
    const { TEMPLATE_DETAILS } = await ask<Row>(codesOf(fm, templates), 'TEMPNAME_LOAD', {
      ...always,
      CORE_CIF: get(fm, 'CORE_CIF'),
      TXN_TYPE: type,
      UNIT_CRIT: get(fm, 'UNIT_VALUE'),
    });
    if (type !== get(fm, 'TXN_TYPE')) return;
    offer(fm, 'TEMP_NAME', TEMPLATE_DETAILS, 'TEMPLATE_ID', 'TEMPLATE_NAME');
    // A template that isn't in the list is removed.
    if (!asList<Row>(TEMPLATE_DETAILS).some(({ TEMPLATE_ID }) => TEMPLATE_ID === get(fm, 'TEMP_NAME')))
      change(fm, { choose: { TEMP_NAME: '' } });
    const { configObject: menu } = opened(fm);
    if (menu) Object.assign(menu, { subProductCode: get(fm, 'SUBPRODUCT_CODE'), productCode: 'PAYMNT' });
    await getFileEncryptionFlag(fm, 'FUNCTION_CODE');
  };

/** The file types that both the form and the chosen template take. */
const readable = <Kind extends FileKind | undefined>(fm: FormManager, kind: Kind): Kind => {
  const named = get(fm, 'FILE_TYPES').toLowerCase().match(/\w+/g);
  return kind && named ? { ...kind, types: kind.types.filter((type) => named.includes(type.toLowerCase())) } : kind;
};

const adjustToTemplate = async (fm: FormManager, kind?: FileKind): Promise<void> => {
  const TEMPLATE_NAME = get(fm, 'TEMP_NAME');
  if (!TEMPLATE_NAME) return;
  const reply = await answerTo(fm, ['SUBPRODUCT_CODE', 'TEMP_NAME'], () =>
    ask<Row>(codesOf(fm), 'INIT_UPLOAD', { ...always, TEMPLATE_NAME }),
  );
  if (!reply) return;
  const { FIELD_DETAIL = {} } = reply;
  templateOf.set(fm, FIELD_DETAIL);
  change(fm, { set: { FILE_TYPES: FIELD_DETAIL.FILE_TYPES } });
  if (kind) dropOtherFiles(fm, readable(fm, kind));
  // Cheques keep the date that was chosen first.
  const fixed = opened(fm).BACKCONFIRM === 'Y' && get(fm, 'SUBPRODUCT_CODE') === 'CHQUPL' && get(fm, 'PAY_ROLL_DATE');
  const [first, last] = fixed ? [fixed, fixed] : [get(fm, 'CURRENT_BUSINESS_DATE'), get(fm, 'FUTURE_DATE')];
  if (isInFile(fm, 'VALUE_DATE') || !first) return;
  fm.setMinValue('PAY_ROLL_DATE', first);
  fm.setMaxValue('PAY_ROLL_DATE', last);
  if (!get(fm, 'PAY_ROLL_DATE')) change(fm, { set: { PAY_ROLL_DATE: first } });
};

const showTemplate: Rule = (fm) => {
  const TEMP_NAME = get(fm, 'TEMP_NAME');
  if (!TEMP_NAME.trim()) return change(fm, { mark: { TEMP_NAME: text('MAND_TEMP_NAME') }, focus: 'TEMP_NAME' });
  const hide = [get(fm, 'TXN_TYPE') === 'WPS' ? 'TEMP_WIDGET' : 'TEMP_WIDGET_WPS'];
  const container = fm.formId === 'FORM_PAYROLL_SARIE' ? 'CONTAINER_SARIETEMP' : 'CONTAINER_TEMPLATE';
  return openForm({ form: 'FRM_PAYROLL_SARIETEMP', container, mode: 'view', extra: { TEMP_NAME }, first: { hide } });
};

const submitFile: Step = async (fm, button) => {
  const codes = codesOf(fm);
  const { confirmation } = formsByContainer.get(button.containerId)!;
  await showFindings(fm, button, confirmation, codes, await register(fm, codes, 'SUBMIT_FILE'));
};
const formsByContainer = new Map<string, PaymentFile>();

/** "Clear" keeps the kind and the lists, and empties the choices. */
const cleared: Step = (fm) => {
  const { BACKCONFIRM } = opened(fm);
  const TEMP_NAME = BACKCONFIRM === 'Y' ? get(fm, 'TEMP_NAME') : '';
  fm.resetUploadPanel();
  change(fm, {
    empty: [
      ...debitFields,
      'PAY_ROLL_DATE',
      'PAY_NARRATION',
      'COUNTRY_NAME_FILEUP',
      ...(TEMP_NAME ? [] : ['TXN_TYPE', 'TXN_TYPE_KEY', 'TEMP_NAME', 'TEMP_NAME_KEY']),
    ],
    unmark: ['DEBIT_ACC_NO', 'PAY_NARRATION', 'COUNTRY_NAME_FILEUP', 'TEMP_NAME', 'TXN_TYPE'],
    hide: ['FORM_LIMIT_CUTOFF', 'DAILY_PAYMNT_LIMIT', 'USED_PAY_LIMIT', 'AVAIL_PAY_LIMIT'],
  });
  setEncryptionIndicator(fm, fm);
};

/** Fields that some forms have for text files or for tables. They show for a file that comes back to be corrected. */
const [asText, asTable] = ['UPLOAD_TXT_PYMNT_INFO', 'UPLOAD_XLS_PYMNT_INFO'];
const byFileType: Record<string, Patch> = {
  TXT: { show: [asText], hide: [asTable, 'FILE_UPLOAD_DEBIT_INFO'] },
  XLS: {
    show: [asTable, 'FILE_UPLOAD_DEBIT_INFO'],
    hide: [asText],
    enable: ['SEQ_NO', 'GREGORIAN_VALUE_DATE', 'DEBIT_ACC_NO', 'TXN_DESC'],
  },
};

/** Defines a form that sends a file of payments, and the container with its summary. */
export function paymentFile(file: PaymentFile): void {
  const { form, container, confirmation, kindOf, templates, asks, before = () => {}, confirm, on = {} } = file;
  formsByContainer.set(container, file);
  usualSummary(container, form, ['CLEAR', 'SUBMIT']);
  const offerTemplates = loadTemplates(templates);
  const start: Rule = async (fm) => {
    if (isConfirmed(fm)) return;
    // The bank may give back the words of a choice, with its key beside them.
    for (const field of ['TXN_TYPE', 'TEMP_NAME']) change(fm, { set: { [field]: get(fm, `${field}_KEY`) || get(fm, field) } });
    if (opened(fm).BACKCONFIRM === 'Y') change(fm, byFileType[get(fm, 'FILE_TYPE')] ?? {});
    // A form without a list of types is for a single type, which may stand in a hidden field.
    const asksForType = fm.findField('TXN_TYPE')?.xtype === 'vyr-combobox';
    if (hasKind(fm) && asksForType) await loadTypes(fm);
    if (hasKind(fm) && (!asksForType || get(fm, 'TXN_TYPE'))) await offerTemplates(fm);
    await adjustToTemplate(fm);
  };
  defineForm({
    formId: form,
    shown,
    enabled,
    // The summary shows it, too.
    carried: ['DAILY_PAYMNT_LIMIT'],
    on: join(
      savedTransaction,
      findings,
      country,
      account,
      {
        vyrpreinitialize: { form: (fm) => change(fm, { set: { DEBIT_TYPE: 'Single', ...(!isKnown(fm) && { TI_DISC: 'DISC' }) } }) },
        vyrpremodelload: { form: (fm) => (isSaved(fm) || !codesOf(fm).subProduct ? undefined : firstRequest(fm, asks?.(fm))) },
        vyrpostmodelload: { form: (fm, reply) => (isSaved(fm) ? renewBalance(fm, reply) : undefined) },
        vyrafterinitialized: { form: start },
        vyrchange: {
          TXN_TYPE: [(fm, key) => change(fm, { set: { TXN_TYPE_KEY: key } }), offerTemplates],
          TEMP_NAME: [
            { empty: debitFields, unmark: ['DEBIT_ACC_NO'] },
            (fm, key) => change(fm, { set: { TEMP_NAME_KEY: key } }),
            (fm) => adjustToTemplate(fm, kindOf(fm)),
          ],
        },
        vyrclick: { TEMPLATES: showTemplate },
        beforefileadd: { FILEUPLOAD_NAME: [takeFile((fm) => readable(fm, kindOf(fm))), makeRoom()] },
      },
      on,
    ),
    buttons: {
      [container]: {
        SUBMIT: [(fm) => isComplete(fm), oneFile(), sendFiles, before, submitFile],
        CLEAR: [() => confirmed('LBL_CONFIRM_CLEAR', 'LBL_MESSAGE', TRB.CUSER), cleared],
      },
    },
  });
  confirmationButtons(confirmation, form, confirm);
}

const lists: FileKind = { types: ['txt', 'xls', 'xml'], refusal: 'PROPER_FILE_TYPE' };
const fileKinds: Record<string, FileKind> = {
  BULKPAY: lists,
  SALPAY: lists,
  CHQUPL: lists,
  WPSUP: { types: ['SIF'], refusal: 'WPS_FORMAT_ERR', anyCase: true },
};

const chooseKind: Rule = async (fm, kind) => {
  if (!Object.hasOwn(fileKinds, kind)) return;
  // The same template may allow other file types for this kind.
  change(fm, { set: { SUBPRODUCT_CODE: kind }, empty: ['FILE_TYPES'] });
  // The first possible day depends on the kind, so the bank is asked for it here.
  const reply = await answerTo(fm, ['SUBPRODUCT_CODE'], () => ask<Row>(codesOf(fm), 'INIT_ACTION', always));
  if (!reply) return;
  // As when the form opens with its kind, the values may stand in the reply itself.
  Object.assign(fm.model.md, reply.DETAIL ?? reply, { success: undefined });
  dropOtherFiles(fm, fileKinds[kind]);
  await loadTypes(fm);
  return adjustToTemplate(fm, fileKinds[kind]);
};

paymentFile({
  form: 'FORM_PAYMNT_FILE_UPLOAD',
  container: 'PAYMNT_UPLOAD_CONTAINER',
  confirmation: 'PAYMNT_UPLOAD_CONF_CONTAINER',
  // All kinds use the templates of bulk payments.
  kindOf: (fm) => fileKinds[get(fm, 'SUBPRODUCT_CODE')],
  templates: 'BULKPAY',
  on: { vyrchange: { FILE_UPLOAD_COMBO: chooseKind } },
});

// ---- forms for the clearing of one country, or for payments abroad

const tables: FileKind = { types: ['txt', 'xls'], refusal: 'PROPER_FILE_TYPE' };
const payrolls: FileKind = { types: ['txt', 'xls', 'xlsx', 'xml'], refusal: 'PROPER_FILE_TYPE' };
for (const { form, container, confirmation, set } of Object.values(byCountry)) {
  const isPayroll = set.SUBPRODUCT_CODE === 'SALPAY';
  paymentFile({
    form,
    container,
    confirmation,
    kindOf: () => (isPayroll ? payrolls : tables),
    templates: set.SUBPRODUCT_CODE,
    ...(isPayroll && { asks: (fm: FormManager) => ({ INPUT_ACTION: 'INIT_UPLOAD', PAYMENT_TYPE: opened(fm).MENU }) }),
  });
}

// ---- a file whose payments are sent one by one later

/** Replaces texts of the form by their keys, then asks what all payments cost. */
const askCharges: Step = (fm) => {
  const { UNIT_VALUE, TXN_TYPE_KEY, TEMP_NAME_KEY } = fm.getModelData();
  Object.assign(fm.model.md, {
    UNIT_CRIT: UNIT_VALUE,
    ...(TXN_TYPE_KEY && { TXN_TYPE: TXN_TYPE_KEY }),
    ...(TEMP_NAME_KEY && { TEMP_NAME: TEMP_NAME_KEY }),
  });
  return getTxnChargesDtls('TXN_CHRG', 'PAYMNT', get(fm, 'SUBPRODUCT_CODE'), 'VSBLTY', fm);
};
paymentFile({
  ...fileImport,
  kindOf: () => ({ ...tables, hasShortName: true }),
  templates: 'FILEIMP',
  before: askCharges,
  confirm: { ...plainConfirmation, status: ({ INPUT_TXN_STATUS = 'DR' }) => INPUT_TXN_STATUS },
});

// ---- the pages that show a template's layout

const template = ({ additionalConfig }: FormManager): Row => ({ TEMPLATE_NAME: additionalConfig?.TEMP_NAME });
for (const formId of ['FRM_PAYROLL_SARIETEMP', 'FRM_PAYROLL_SWIFTTEMP', 'FORM_DOMESTIC_TEMPLATE', 'FORM_SWIFT_TEMPLATE']) {
  defineForm({ formId, on: { vyrbeforeload: { TEMP_WIDGET: template, TEMP_WIDGET_WPS: template } } });
}
