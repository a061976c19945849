// Sends a file for one of the company's entities: virtual accounts or invoices. Each choice loads the list for the next.
import { asList } from '../../framework/core/lists';
import { jsonData } from '../../framework/forms/submission';
import { ifAnswered } from '../shell/answers';
import { ask, confirmed, refuse, request, text } from '../shell/ask';
import { usualSummary } from '../shell/bars';
import { chosenText, fillList, offer } from '../shell/choices';
import { get, isViewMode } from '../shell/fields';
import { change, defineForm, isComplete, join, type Row, type Rule, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { drawRows } from '../shell/rows';
import { opened, savedTransaction } from '../shell/saved';
import { close, sendFiles } from '../shell/steps';
import { defineWindow } from '../shell/window';
import {
  confirmationButtons,
  dropOtherFiles,
  getFileEncryptionFlag,
  makeRoom,
  ofTypes,
  oneFile,
  register,
  showUpload,
  takeFile,
  type FileKind,
} from './core';
import { accept } from './decisions';
import { linesBelow } from './lines';
import { invoicesToCollect, invoicesToPay, virtualAccounts } from '.';
import type { TransactionForm } from '../shell/transactions';
import type { FormManager } from '../../framework/forms/manager';

/** The names that a product has for the same choices. */
interface Names {
  /** The field for the company that the file is about, the text and key of its choices, and the fields that the chosen one fills. */
  company: string;
  offered(row: Row): [key: string, name: string];
  chosen: readonly string[];
  /** The fields for the file's purpose and for its function code. */
  type: string;
  typeCode: string;
  layout: string;
  /** The parameters for loading a template. */
  template(key: string): Row;
  layoutOf?: string;
  /** The form that shows the file's lines. */
  lines: Parameters<typeof linesBelow>[0];
}
/** Some keys have an addition that only tells two choices apart. */
const numberIn = (key: string): string => key.split('-#-')[0];
const LAYOUT = 'UPLOAD_TEMPLATE_LAYOUT';
const BUNDLE = 'RCANDPY';

/** Which files the chosen template takes. */
const kindOf = (fm: FormManager): FileKind | undefined => {
  const types = fm.model.getValue<string[]>('FILE_TYPES');
  return types && ofTypes(types);
};

function uploadByEntity({ form, container, codes }: TransactionForm, names: Names): void {
  const confirmation = `${container}_CONF`;
  const asked = { INPUT_REFERENCE_NO: '', INPUT_VER_NO: '1', MODE: 'VIEW', IGNORE_MASKING: true };
  /** A saved upload names its codes itself. */
  const codesOf = (fm: FormManager) => ({
    ...codes,
    subProduct: get(fm, 'SUB_PROD') || codes.subProduct,
    function: (names.layoutOf ? '' : get(fm, 'FUNC_CODE')) || codes.function,
  });
  /** If templates have a page of their own, they are loaded with the codes of the file's purpose. */
  const templateCodes = (fm: FormManager) =>
    names.layoutOf ? { ...codes, page: 'TEMP_DET', function: get(fm, names.typeCode) || codes.function } : codesOf(fm);

  /** Loads the next list for a choice. If the choice changes before the bank answers, the answer doesn't count. */
  const next =
    (
      field: string,
      keys: readonly string[],
      action: string,
      more: (fm: FormManager, chosen: string) => Row,
      use: (fm: FormManager, reply: Row) => void,
      at = codesOf,
    ): Rule =>
    async (fm, chosen = '') => {
      change(fm, { set: Object.fromEntries(keys.map((key) => [key, numberIn(chosen)])) });
      if (!chosen) return;
      const reply = await ask<Row>(at(fm), action, { ...asked, ...more(fm, numberIn(chosen)) });
      if (get(fm, field) === chosen) use(fm, reply);
    };
  const offerCompanies = (fm: FormManager, { CIF_DETAIL: { CIF_DET } = {} }: Row): void => {
    const found: Row[] = asList(CIF_DET);
    const known = found.map(names.offered);
    fm.model.md.cif_detArray = found;
    fillList(
      fm,
      names.company,
      known.map(([key]) => key),
      known.map(([, name]) => name),
    );
  };
  const offerTypes = (fm: FormManager, { ENTL_FUNC: { FUNC_CODE = [], FUNC_DESC = [] } = {} }: Row): void =>
    fillList(fm, names.type, FUNC_CODE, FUNC_DESC);

  /** The bank gets the text of each choice under the list's name, and so a saved upload has its key only in a field beside it. */
  const keyOf = (fm: FormManager, field: string, beside: string): string => get(fm, beside) || get(fm, field);
  const worded = ['ENTITY_CODE', names.company, 'TEMP_NAME'];

  /** Fills the lists. The choices of a saved upload stay: in words, until there are lists that put them into words. */
  const takeLists = (fm: FormManager, reply: Row = {}): void => {
    const { ENTITY_LIST, TEMP_ID: { TEMPNAME_DETAILS: keys = [], TEMPID_DETAILS: names = [] } = {} } = reply;
    if (!ENTITY_LIST && !reply.TEMP_ID) return;
    const chosen = {
      ENTITY_CODE: keyOf(fm, 'ENTITY_CODE', 'ENTITY_CODE_KEYVALUE'),
      TEMP_NAME: opened(fm).TEMPLATE_ID || keyOf(fm, 'TEMP_NAME', 'TEMP_KEYVALUE'),
    };
    if (ENTITY_LIST) offer(fm, 'ENTITY_CODE', ENTITY_LIST, 'ENTITY_CODE', 'ENTITY_NAME');
    fillList(fm, 'TEMP_NAME', names.length ? keys : [], keys.length ? names : []);
    change(fm, { set: Object.fromEntries(Object.entries(chosen).filter(([, value]) => value)) });
  };

  /** For a saved upload, the lists are loaded again, with the other choices. */
  const offerForSaved = async (fm: FormManager): Promise<void> => {
    const ENTITY_CODE = numberIn(keyOf(fm, 'ENTITY_CODE', 'ENTITY_CODE_KEYVALUE'));
    if (!get(fm, 'Mode_Obj') || !ENTITY_CODE) return;
    const [company, type] = [numberIn(keyOf(fm, names.company, 'INPUT_CIF')), keyOf(fm, names.type, names.typeCode)];
    const wording = get(fm, names.company);
    const questions: [action: string, more: Row][] = [
      ['INIT_ACTION', {}],
      ['GET_SELLER', { ENTITY_CODE }],
      ['GET_UPLOADTYPE', { ENTITY_CODE, ...(names.layoutOf && { INTERNAL_CIF: company }) }],
    ];
    const [lists, companies, types] = await Promise.all(
      questions.map(([action, more]) => ask<Row>(codesOf(fm), action, { ...asked, ...more })),
    );
    takeLists(fm, lists);
    offerCompanies(fm, companies);
    offerTypes(fm, types);
    // Several may share the number: the text tells which of them was chosen.
    const alike = asList<Row>(fm.model.md.cif_detArray)
      .map(names.offered)
      .filter(([each]) => numberIn(each) === company);
    const [key] = alike.find(([, name]) => name === wording) ?? alike[0] ?? [company];
    change(fm, { set: { [names.company]: key, [names.type]: type } });
  };
  /** Whoever approves the file may have no right to the lists, which only name what was chosen there. */
  const offerSaved: Rule = (fm) => (isViewMode(fm) ? ifAnswered(offerForSaved(fm)) : offerForSaved(fm));

  const showLayout: Rule = async (fm) => {
    if (!get(fm, 'TEMP_NAME')) return void refuse('LBL_SEL_TMP', 'LBL_MESSAGE');
    const type = get(fm, names.typeCode);
    const reply = await ask<Row>({ ...templateCodes(fm), function: type || codes.function }, 'TEMP_DETAILS', {
      MODE: 'VIEW',
      UPLOAD_TYPE: names.layoutOf ?? type,
      TEMPLATE_ID: get(fm, 'TEMP_KEYVALUE'),
      ENTITY_CODE: get(fm, 'ENTITY_CODE_KEYVALUE'),
    });
    return openForm({ form: LAYOUT, container: LAYOUT, extra: { ...reply, TRANSACTION_TYPE: get(fm, names.type) } });
  };

  const submitFile: Step = async (fm, button) => {
    const texts = Object.fromEntries(worded.map((field) => [field, chosenText(fm, field)]));
    return showUpload(fm, button, confirmation, codes, await register(fm, codes, 'SUBMIT', (data) => jsonData({ ...data, ...texts })));
  };

  defineForm({
    formId: form,
    // Only who approves the file has to sign.
    shown: { PARAM2: (fm) => get(fm, 'Mode_Obj') === 'view' },
    on: join(savedTransaction, linesBelow(names.lines), {
      vyrpreinitialize: {
        form: (fm) => {
          Object.assign(opened(fm).configObject ?? {}, { productCode: codes.product, subProductCode: codes.subProduct });
          void getFileEncryptionFlag(fm, 'vyrpreinitialize');
          return { FILE_ENCRYPTION: { readOnly: true }, REMARKS: { allowSpaces: true } };
        },
      },
      vyrpremodelload: { form: (fm) => (get(fm, 'Mode_Obj') ? undefined : request(codesOf(fm), 'INIT_ACTION', asked)) },
      vyrpostmodelload: { form: [takeLists, offerSaved] },
      vyrchange: {
        ENTITY_CODE: [
          { empty: [names.company, ...names.chosen, names.type, names.typeCode] },
          next('ENTITY_CODE', ['ENTITY_CODE_KEYVALUE'], 'GET_SELLER', (_fm, ENTITY_CODE) => ({ ENTITY_CODE }), offerCompanies),
        ],
        [names.company]: next(
          names.company,
          names.chosen,
          'GET_UPLOADTYPE',
          (fm, INTERNAL_CIF) => ({ ENTITY_CODE: get(fm, 'ENTITY_CODE_KEYVALUE'), ...(names.layoutOf && { INTERNAL_CIF }) }),
          offerTypes,
        ),
        [names.type]: (fm, chosen) => change(fm, { set: { [names.typeCode]: chosen } }),
        TEMP_NAME: next(
          'TEMP_NAME',
          ['TEMP_KEYVALUE', 'TEMPLATE_NO'],
          'GET_FILE_TYPE',
          (_fm, key) => names.template(key),
          (fm, { FILE_TYPES_LIST }) => {
            const types = asList<Row>(FILE_TYPES_LIST).map(({ INTERFACE_TYPE }) => INTERFACE_TYPE);
            fm.model.md.FILE_TYPES = types;
            dropOtherFiles(fm, ofTypes(types), 'UPLOAD_FILE');
          },
          templateCodes,
        ),
      },
      vyrclick: { [names.layout]: showLayout },
      beforefileadd: { UPLOAD_FILE: [takeFile(kindOf), makeRoom('UPLOAD_FILE')] },
    }),
    buttons: {
      [container]: {
        SUBMIT: [(fm) => isComplete(fm), oneFile('UPLOAD_FILE'), sendFiles, submitFile],
        CLEAR: [
          () => confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE', BUNDLE),
          (fm) => {
            fm.reset();
            fm.resetUploadPanel();
          },
        ],
      },
      // The approver sees the upload in the same form, which closes when the bank has answered.
      [`${container}_AUTH`]: { AUTHORIZE: [accept] },
    },
  });
  usualSummary(`${container}_AUTH`, form, ['AUTHORIZE']);
  confirmationButtons(confirmation, form, {
    request: { MODE: 'VIEW', INPUT_TXN_STATUS: 'RA' },
    status: ({ INPUT_TXN_STATUS = 'RA' }) => INPUT_TXN_STATUS,
    bundle: BUNDLE,
  });
}
uploadByEntity(virtualAccounts, {
  company: 'COORPORATE_NAME',
  offered: ({ ENTITY_CODE, COORPORATE_NAME }) => [ENTITY_CODE, `${COORPORATE_NAME} - ${ENTITY_CODE}`],
  chosen: ['INPUT_CIF'],
  type: 'TRANSACTION_TYPE',
  typeCode: 'UPLOAD_TYPE_KEYVALUE',
  layout: 'VIEW_BUTTON',
  template: () => ({ TEMPLATE_ID: 'VIRTUALUPLOAD' }),
  lines: 'FORM_FILE_UPLOAD',
});
const invoices: Names = {
  company: 'CIF',
  offered: ({ INTERNAL_CIF, COUNTER_PARTY_CIF, BUYERNAME }) => [INTERNAL_CIF, `${BUYERNAME} - ${COUNTER_PARTY_CIF}`],
  chosen: ['CIF_KEYVALUE', 'INPUT_CIF', 'INPUT_CVA'],
  type: 'UPLOAD_TYPE',
  typeCode: 'FUNC_CODE',
  layout: 'TEMPLATE_BUTTON',
  template: (TEMPLATE_ID) => ({ TEMPLATE_ID }),
  layoutOf: 'INPYUL',
  lines: 'FORM_SYNP_FUPLOAD',
};
uploadByEntity(invoicesToPay, invoices);
uploadByEntity(invoicesToCollect, {
  ...invoices,
  chosen: ['CIF_KEYVALUE', 'INPUT_CIF'],
  offered: (row) => [`${row.INTERNAL_CIF}-#-${row.COUNTER_PARTY_CIF}`, invoices.offered(row)[1]],
});

defineWindow({
  formId: LAYOUT,
  title: text('LBL_TEMPLATE_LAYOUT', BUNDLE),
  bar: { CLOSE: text('LBL_CLOSE', BUNDLE) },
  items: [{ itemId: 'COLUMNS', itemType: 'EXTERNAL_PLUGIN' }],
  on: {
    vyrexternalplugin: {
      COLUMNS: (fm) =>
        drawRows({
          rows: opened(fm).TEMPLATE_DETAILS ?? [],
          none: '',
          columns: [
            { id: 'POSITION', label: text('LBL_POSITION', BUNDLE) },
            { id: 'CONTENT', label: text('LBL_CONTENT', BUNDLE) },
          ],
        }).element,
    },
  },
  buttons: { [LAYOUT]: { CLOSE: [close] } },
});
