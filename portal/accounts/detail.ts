// The details of one account, its balances, and its transactions in a period that the user chooses.
import { asList } from '../../framework/core/lists';
import { isEmpty } from '../../framework/core/vyr';
import { ask, request, save, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, pick, same, type Fill, type Form, type Ids, type Patch, type Row, type Rule, type Step } from '../shell/form';
import { showAccepted } from '../shell/outcome';
import { needs } from '../shell/steps';
import { openPaper } from './paper';
import { areTurned, daysOf } from './period';
import './windows';
import type { FormManager } from '../../framework/forms/manager';

interface AccountKind {
  codes: Codes;
  /** The action that loads the account. */
  action: string;
  /** The values that are sent with that request, and with those for the account's transactions. */
  sent: Ids;
  sentForList: Ids;
  /** Flags that say from where the account was opened. They are only sent if the row has them. */
  marks: Ids;
  /** The column by which dates are filtered, if the bank has to be told. */
  dates?: string;
  /** While a period is chosen, no dates can be typed. */
  locksDates?: boolean;
}

const holder = ['CIF_NO', 'UNIT_ID', 'REQ_COUNTRY_CODE'];
const casa: Omit<Codes, 'subProduct'> = { product: 'CORESVS', function: 'VSBLTY', page: 'ACCOUNT_DETAIL_VIEW' };

const conventional: AccountKind = {
  codes: { ...casa, subProduct: 'CASASVS' },
  action: 'GET_DETAILS',
  sent: holder,
  sentForList: holder,
  marks: ['ACC_AGGR_FLAG', 'PORTFOLIO_REQ'],
  dates: 'TXN_DATE',
};
const islamic: AccountKind = {
  codes: { ...casa, subProduct: 'CASAISS' },
  action: 'GET_DETAILS',
  sent: [],
  sentForList: [],
  marks: ['ACC_AGGR_FLAG'],
  locksDates: true,
};
const virtual: AccountKind = {
  codes: { product: 'CORESVS', subProduct: 'VASVS', function: 'VASTINQ', page: 'VA_ACCOUNT_DETAIL_VIEW' },
  action: 'VAGET_DETAILS',
  sent: [],
  sentForList: holder,
  marks: conventional.marks,
  dates: 'TRANSACTION_DATE',
};

const DATES = ['FILTER_FROMDATE', 'FILTER_TODATE'] as const;

const balances: Fill = {
  CURRENT_BAL: 'CURRBAL',
  CREDIT_LINE: 'CREDITBAL',
  RESERVED_BALANCE: 'RESERVBAL',
  FLOOD_AMOUNT: 'FLOATAMT',
  AVAIL_BAL_INFO: 'AVAILBAL',
};
const balancesIn = ({ BalanceList }: Row): Row => pick(BalanceList?.[0] ?? {}, balances);

const some = (row: Row, fields: Ids, isSent: (value: unknown) => boolean): Row =>
  pick(row, same(...fields.filter((field) => isSent(row[field]))));

const accountRequest = ({ codes, action, sent, marks }: AccountKind, { additionalConfig: row, model }: FormManager): Row =>
  request(codes, action, {
    MODE: 'ACCOUNT_REFRESH',
    ACCOUNT_NUMBER: row.OD_PORTAL_ACC_NO,
    CURRENCY: model.getValue('OD_CCY_CODE'),
    ...pick(row, same(...sent)),
    ...some(row, marks, Boolean),
  });

const listRequest = ({ sentForList, marks, dates }: AccountKind, { additionalConfig: row, model }: FormManager): Row => ({
  ACCOUNT_NUMBER: row.OD_PORTAL_ACC_NO,
  UNMASKING_ACCNO: row.UNMASKING_ACC_NO,
  ...pick(row, same(...sentForList)),
  ...(dates && { CURRENCY_CD: row.OD_CCY_CODE, CURRENCY_CODE: row.OD_CCY_CODE, FILTER_DATE_FIELD: dates }),
  FILTER_DATE_VALUE_TXT: model.getValue('FILTER_COMBO'),
  FILTER_DATE_VALUE_DATE: model.getValue('FILTER_FROMDATE'),
  FILTER_DATE_VALUE_DATE2: model.getValue('FILTER_TODATE'),
  // Here, flags with "no" are sent, too.
  ...some(row, marks, (value) => !isEmpty(value)),
});

/** Loads the list again whenever the days change: otherwise transactions would seem to be missing. Only the bank knows its name in the form. */
const showTransactions: Rule = (fm) => fm.reloadData();
const openEnds = (fm: FormManager): Row => {
  const [from, to] = daysOf(fm, DATES) ?? [];
  return from ? { FILTER_DATE_VALUE_DATE: from, FILTER_DATE_VALUE_DATE2: to } : {};
};
const betweenDates: Rule = (fm) => (areTurned(fm, DATES) ? undefined : fm.reloadData());

const byPeriod: Patch = { empty: ['RADIO_SECOND', ...DATES], unmark: [...DATES, 'FILTER_DOWNLOAD'] };
const byDates: Patch = { reset: ['FILTER_COMBO'], empty: ['RADIO_FIRST'], unmark: ['FILTER_DOWNLOAD'] };
/** The user can choose a period or type dates. Filling in one of them clears the other, so that old dates don't narrow the new choice. */
const chosen =
  (way: Patch): Rule =>
  (fm, value) =>
    value ? change(fm, way) : undefined;
const enabled: Form['enabled'] = {
  FILTER_COMBO: (fm) => !get(fm, 'RADIO_SECOND'),
  // The bank makes no file for this period.
  FILTER_DOWNLOAD: (fm) => get(fm, 'FILTER_COMBO') !== 'DT1',
};
const isNoPeriod = (fm: FormManager): boolean => !get(fm, 'RADIO_FIRST');

/** Tells the user that the statement was ordered. */
export function showConfirmSuccessWindow({ DataList }: Row): void {
  const [entry] = asList(DataList);
  showAccepted({ reference: entry.REF_NO, status: entry.INPUT_TXN_STATUS, functionCode: 'ACCSTMT' });
}

const orderStatement =
  (kind: AccountKind): Step =>
  async (fm) => {
    if (areTurned(fm, DATES)) return false;
    const format = fm.model.getValue('FILTER_DOWNLOAD');
    const reply = await save<Row>({ ...kind.codes, function: 'ACCSTMT', isUnlisted: true }, 'STMT_REQUEST', {
      ...listRequest(kind, fm),
      FORMAT: format,
    });
    showConfirmSuccessWindow(reply);
    // Opens the statement if the bank already has it.
    const [{ FILE_URL }] = asList(reply.DataList);
    if (FILE_URL) openPaper(FILE_URL);
  };

function accountForm(formId: string, container: string, kind: AccountKind): void {
  defineForm({
    formId,
    enabled: kind.locksDates ? { ...enabled, FILTER_FROMDATE: isNoPeriod, FILTER_TODATE: isNoPeriod } : enabled,
    on: {
      vyrpremodelload: { form: (fm) => accountRequest(kind, fm) },
      vyrpostmodelload: { form: (_fm, reply) => balancesIn(reply) },
      vyrbeforeload: { form: (fm, params) => Object.assign(params, listRequest(kind, fm), openEnds(fm)) },
      vyrclick: {
        REFRESH_BALANCE: async (fm) => change(fm, { set: balancesIn(await ask(kind.codes, kind.action, accountRequest(kind, fm))) }),
      },
      vyrchange: {
        RADIO_FIRST: [byPeriod, showTransactions],
        RADIO_SECOND: [byDates, showTransactions],
        FILTER_COMBO: [{ unmark: ['FILTER_COMBO'] }, chosen(byPeriod), showTransactions],
        FILTER_FROMDATE: [chosen(byDates), betweenDates],
        FILTER_TODATE: [chosen(byDates), betweenDates],
      },
    },
    buttons: { [container]: { STATEMENT: [needs('ERR_NO_FORMAT', 'FILTER_DOWNLOAD'), orderStatement(kind)] } },
    help: 'Account_Details_Help.htm',
  });
}

accountForm('FORM_ACCSUM_DETAIL', 'CON_FORM_ACCSUM_DETAIL', conventional);
accountForm('FORM_ISLAM_ACCSUM_DETAIL', 'CON_ISLAM_FORM_ACCSUM_DETAIL', islamic);
accountForm('FORM_VA_STMTRPT_DETAIL', 'CON_FORM_VA_STMTRPT_DETAIL', virtual);
