// Requests about the company's cards: another limit, a replacement, a card for one more person.
import { preferences } from '../../framework/core/preferences';
import { askCard } from '../accounts/holding-details';
import { getNextDate } from '../payments/core/schedule/days';
import { attachments } from '../uploads/attachments';
import { emptyOtherCurrency } from '../shell/account';
import { answerTo, ifAnswered } from '../shell/answers';
import { agreed, ask, text } from '../shell/ask';
import { openDocument } from '../shell/download';
import { offer } from '../shell/choices';
import { get, isViewMode, valuesOf } from '../shell/fields';
import { change, defineForm, join, pick, same, type Fill, type Ids, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { opened, savedTransaction } from '../shell/saved';
import { clear, send, sendFiles } from '../shell/steps';
import { cardFunctions, cardRequest } from '.';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const { codes, container, form: formId } = cardRequest;
const COUNTRIES = ['CRD_HLDR_NATIONALITY', 'CRD_HLDR_RESDNC_CNTRY', 'CRD_ID_ISSUE_COUNTRY'];

/** Fields that show the facts about the chosen card. */
const card: Fill = {
  CRD_HOLDER_NM: 'EMB_NAME',
  CRD_CCY: 'CCY',
  CRD_TOT_CREDIT_LMT: 'CR_LIMIT',
  CRD_AVAL_CREDIT_LMT: 'AVL_LIMIT',
  CRD_OUTSTANDING_BAL: 'CURR_OUTS_AMT',
  CRD_STAT: 'STATUS',
};
interface Offered {
  cards: Row[];
  products: { KEY: string; VALUE: string }[];
}
const offered = new WeakMap<FormManager, Offered>();

async function askCountries(fm: FormManager): Promise<Row[]> {
  const question = { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), REQ_TYPE: get(fm, 'CRD_REQ_TYPE') };
  return (await ifAnswered(ask<Row>(codes, 'GET_COUNTRY_INFO', question)))?.CNTRY_LIST ?? [];
}
function offerCountries(fm: FormManager, countries: Row[]): void {
  if (countries.length) for (const field of COUNTRIES) offer(fm, field, countries, 'COUNTRY_CODE', 'COUNTRY_NAME');
}

/** Loads the choices. A request that is only read needs them, too, because it only has their keys. */
const loadChoices: Rule = async (fm) => {
  const { CARD_NUM_LIST = [], REPORT_CARD_TYPE = [], CARD_PRODUCT_MAP } = await ask<Row>(codes, 'REQ_TYPE');
  const chosen = valuesOf(fm, ['CRD_CARD_NO', 'CRD_REASON']);
  offered.set(fm, { cards: CARD_NUM_LIST, products: CARD_PRODUCT_MAP?.CARD_PROD_LIST ?? [] });
  if (REPORT_CARD_TYPE.length) offer(fm, 'CRD_REASON', REPORT_CARD_TYPE, 'KEY', 'VALUE');
  if (CARD_NUM_LIST.length) offer(fm, 'CRD_CARD_NO', CARD_NUM_LIST, 'OD_PORTAL_ACC_ID', 'OD_ORG_CRD_NO');
  if (!chosen.CRD_CARD_NO) return opened(fm).card ? change(fm, { choose: { CRD_CARD_NO: opened(fm).card } }) : undefined;
  change(fm, { set: chosen });
  const countries = await askCountries(fm);
  // What is chosen by now stays: the user may have gone on meanwhile.
  const named = valuesOf(fm, COUNTRIES);
  offerCountries(fm, countries);
  change(fm, { set: named });
};

/** Fills in the country of the card's holder. */
const takeHolder: Rule = (fm, reply: Row = {}) => {
  const [known] = reply.CARD_DETAILS?.COUNTRY_INFO ?? [];
  if (known) change(fm, { set: pick(known, same(...COUNTRIES)) });
};

/** What a saved request is about may stand only in the codes that it is listed under: without it, its approver would miss the limit asked for. */
const takeKind: Rule = (fm) => {
  const { OD_SUBPROD_CODE, SUB_PRODUCT } = opened(fm);
  const known = get(fm, 'CRD_REQ_TYPE');
  if (!known || Object.values(cardFunctions).includes(known))
    change(fm, { set: { CRD_REQ_TYPE: OD_SUBPROD_CODE || SUB_PRODUCT || known } });
};

const COUNTRY = ['COUNTRY_CODE', 'COUNTRY_NAME', 'INPUT_DEBIT_COUNTRY_COD'];
/**
 * The country to which the request goes. At banks where one user can ask for several customers it is the customer's, otherwise the card's. The
 * customer's depends on the kind of request.
 */
const takeCountry: Rule = async (fm) => {
  const asked = ['CIF_NO', 'CRD_REQ_TYPE', 'CRD_CARD_NO'];
  const [customer, kind, card] = asked.map((field) => get(fm, field));
  change(fm, { empty: COUNTRY });
  if (customer ? !kind : !card) return;
  const reply = await answerTo(fm, asked, () =>
    ifAnswered(
      customer
        ? ask<Row>({ ...codes, subProduct: kind }, 'GET_COUNTRY_FORCIF', { CARD_REQ_TYPE: kind, CIF_NO: customer })
        : ask<Row>(codes, 'GET_COUNTRY_INFO_FOR_ACCOUNT', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), PORTAL_ACC_NUMBER: card }),
    ),
  );
  const country = reply?.CNTRY_LIST?.at(customer ? 0 : -1);
  if (!country) return;
  const { COD_COUNTRY: code, COUNTRY_NAME = '' } = country;
  change(fm, { set: { COUNTRY_CODE: code, COUNTRY_NAME, ...(customer && { INPUT_DEBIT_COUNTRY_COD: code }) } });
};

/** The currency in which a new limit was typed: it counts until the next card's own is known. */
const limitIn = new WeakMap<FormManager, string>();

/** Fills in the chosen card, and loads the countries that its bank has. */
const takeCard: Rule = async (fm, id) => {
  const { cards, products } = offered.get(fm) ?? { cards: [], products: [] };
  const known = cards.find(({ OD_PORTAL_ACC_ID }) => OD_PORTAL_ACC_ID === id);
  const product = products.findLast(({ KEY }) => KEY === id)?.VALUE;
  if (get(fm, 'CRD_CCY')) limitIn.set(fm, get(fm, 'CRD_CCY'));
  change(fm, { empty: Object.keys(card), set: { CRD_CARD_NO_HIDDEN: known?.OD_ORG_CRD_NO ?? '', CRD_CARD_PRODUCT: product ?? '' } });
  if (!id) return;
  const factsOf = async (): Promise<Row> => (await ifAnswered(askCard(id))) ?? known ?? {};
  const [facts, countries] = await Promise.all([answerTo(fm, ['CRD_CARD_NO'], factsOf), askCountries(fm)]);
  offerCountries(fm, countries);
  if (!facts) return;
  change(fm, { set: { CRD_CCY: limitIn.get(fm) ?? '' } });
  emptyOtherCurrency(fm, ['CRD_NEW_LIMIT'], 'CRD_CCY', facts.CCY);
  change(fm, { set: pick(facts, card) });
};

/** The fields that only one kind of request has. They are emptied for another kind. */
const details: Record<string, Ids> = {
  AOCLMT: ['CRD_NEW_LIMIT'],
  AOCSCR: ['CRD_REASON'],
  AOCCARD: [
    'CRD_HLDR_NM_ON_CRD',
    'CRD_HLDR_DESIG',
    'CRD_HLDR_ADDR1',
    'CRD_HLDR_ADDR2',
    'CRD_HLDR_CITY',
    'CRD_HLDR_ID_EXP_DATE',
    ...COUNTRIES,
  ],
};
const otherKind: Rule = (fm, kind) =>
  change(fm, { reset: Object.entries(details).flatMap(([each, fields]) => (each === kind ? [] : fields)) });

const isOf =
  (...types: string[]) =>
  (fm: FormManager): boolean =>
    types.includes(get(fm, 'CRD_REQ_TYPE'));

const hasFile = (fm: FormManager): boolean => Boolean((fm.model.getValue<Row[]>('CRD_ATTACHMENTS') ?? [])[0]?.filename);
/** An attached file needs a description, for the person at the bank who opens it. */
const describes: Step = (fm) => {
  if (!hasFile(fm) || get(fm, 'CRD_ATTACHMENTS_DETAILS')) return undefined;
  change(fm, { mark: { CRD_ATTACHMENTS_DETAILS: text('ERR_NO_FILE_DETAIL') }, focus: 'CRD_ATTACHMENTS_DETAILS' });
  return false;
};
/** What the bank reads of the file <- what the upload panel knows. */
const ofFile = {
  ATTACH_FILE_REFNO: 'attachmentRefNumber',
  FILE_NAME: 'enryptedFileName',
  ACTUAL_NAME: 'filename',
  NEW_NAME: 'enryptedFileName',
  FILE_SIZE: 'filesize',
};
/** The bank takes the file by what stands beside the form; within it, its approvers find it. */
const nameFile: Step = (fm, button) => {
  const [file] = fm.model.getValue<Row[]>('CRD_ATTACHMENTS') ?? [];
  if (!file?.filename) return;
  const names = pick(file, ofFile);
  Object.assign(button, names, { values: names });
};
/** Whether the approver can open the attached file here. If the bank lists all files, each has a link of its own. */
const isStored = (fm: FormManager): boolean =>
  get(fm, 'Mode_Obj').toLowerCase() === 'view' && Boolean(get(fm, 'FILE_NAME')) && !opened(fm).fileDetail;
const openStored: Rule = async (fm) => {
  const [name, shownAs] = [get(fm, 'FILE_NAME'), get(fm, 'ACTUAL_NAME') || get(fm, 'FILE_NAME')];
  const question = { dialogType: 'WARNING', title: text('LBL_DOWNLOAD'), message: `${text('LBL_DOWNLOAD_CONFIRM')}${shownAs}?` } as const;
  if (await agreed(question)) openDocument(get(fm, 'CRD_ATTACHMENTS_PATH') || name, shownAs, `.${name.split('.')[1]}`);
};
const archives = { types: ['ZIP'], refusal: 'LBL_FILET_TYPE_MSG', anyCase: true };
const unused: Patch = { disable: ['CRD_ATTACHMENTS_DETAILS'] };
/** Beside each country, the bank may read its code in a field that nobody fills in. */
const codesOf = Object.fromEntries(COUNTRIES.map((country) => [`${country}_KEY`, country]));

defineForm({
  formId,
  shown: {
    CRD_FILE_HYPERLINK: isStored,
    CRD_ATTACHMENTS: (fm) => !isViewMode(fm) || !opened(fm).fileDetail,
    CRD_NEW_LIMIT_FS: isOf('AOCLMT'),
    CRD_REPLACE_FS: isOf('AOCSCR'),
    CRD_HOLDER_FS: isOf('AOCCARD'),
    // The bank need not put them into these panels.
    ...Object.assign({}, ...Object.entries(details).map(([kind, fields]) => whileSo(isOf(kind), ...fields))),
  },
  sent: Object.fromEntries(Object.entries(codesOf).map(([code, country]) => [code, (_, data) => data[country]])),
  on: join(
    savedTransaction,
    attachments({ field: 'CRD_ATTACHMENTS', description: 'CRD_ATTACHMENTS_DETAILS', kind: archives, most: 2 * 1024 * 1024 }),
    {
      vyrpreinitialize: {
        form: {
          ...unused,
          hide: [...Object.keys(codesOf), 'CRD_REQ_DETAILS_HIDDEN', 'NW_CRD_REQ_DETAILS'],
          least: { CRD_HLDR_ID_EXP_DATE: getNextDate() },
        },
      },
      vyrpostmodelload: { form: [takeKind, takeHolder] },
      vyrafterinitialized: { form: loadChoices },
      vyrchange: {
        CRD_CARD_NO: [takeCard, takeCountry],
        CRD_NEW_LIMIT: (fm) => void limitIn.delete(fm),
        CRD_REQ_TYPE: [otherKind, takeCountry],
        CIF_NO: takeCountry,
      },
      vyrclick: { CRD_FILE_HYPERLINK: openStored },
      // A corrected request still names the file that it had.
      fileremove: {
        CRD_ATTACHMENTS: (fm, name) => (name === get(fm, 'ACTUAL_NAME') ? change(fm, { empty: Object.keys(ofFile) }) : undefined),
      },
    },
  ),
  buttons: { [container]: { SUBMIT: [describes, sendFiles, nameFile, send], CLEAR: [clear(unused)] } },
});
