/*
 * Draws sweep structures as trees of accounts and gives the details of one instruction in them.
 * chart builds the trees from a list of instructions, with the account that takes the money above
 * those it takes from. allStructures runs it once for each live structure, then walks the same
 * nodes again to add names, pauses and colours, since some of these depend on all trees together.
 * properties finds the pressed instruction in the ledger and writes it as rows of label and value,
 * with the loan worked out as in the chart.
 */
import { accountName } from '../account-label';
import { ownAccounts } from '../accounts/balances';
import { findAccount } from '../booking';
import type { Account } from '../data/accounts';
import { companies } from '../data/companies';
import { dateOrder, dateText } from '../dates';
import { amountText, amountWithCurrency } from '../money';
import { dayFor, sentenceFor } from '../reader';
import type { Answer, Call, Rows } from '../share';
import type { Fields } from '../transactions';
import { words, type Pair } from '../words';
import { agreementsOf, isUnder, lentBy } from './lending';
import type { Instruction } from './records';
import { isPaused, lastMove } from './sweeps';
import { texts } from './texts';

export const keyOf = ({ STR_ID, STR_GRPID }: Fields): string => `${STR_ID}_${STR_GRPID}`;

const accountDetails = (account: Account): Fields => ({
  ACC_LABEL: accountName(account),
  INSTR_ACC_NO: account.number,
  INSTR_CCY_CODE: account.currency,
  HOST_ID: 'H1',
  COUNTRY_CODE: 'DE',
  INSTR_BANK_NAME: 'Corvexa',
  ACC_CIF: account.gcif,
  REVERSAL_ALLOWED: 'Y',
  BAL_TYPES: 'L,A',
  MAX_TXN_AMT: '10000000',
});

/** Accounts that can take part, for the windows' lookup. It names what the second account must share with the first. */
export const accountsFor: Rows = (call) =>
  ownAccounts(call)
    .map(accountDetails)
    .filter((row) => !call.params.INSTR_CCY_CODE || row.INSTR_CCY_CODE === call.params.INSTR_CCY_CODE);

/**
 * The accounts as trees: an account that takes money and gives none stands on top. An instruction that ends with the change may have its
 * opposite beside it.
 */
export const chart: Answer = (call) => {
  const instructions = (call.data.INSTR_LIST ?? []) as Instruction[];
  // Shared by both passes below, so that the second doesn't put an account on top that the first
  // has drawn already.
  const drawn = new Set<unknown>();
  const nodeOf = (number: unknown, instDetail: Fields | string, above: unknown[]): Fields => {
    const account = findAccount(call.ledger, call.user.gcif, number)!;
    // An account that already stands above ends the branch. If A takes from B and B from A, the
    // tree is A, B, A, and the last A has no children; without this the recursion wouldn't end.
    const below = above.includes(number) ? [] : instructions.filter(({ INSTR_MASTER_ACC_NO }) => INSTR_MASTER_ACC_NO === number);
    drawn.add(number);
    return {
      text: {
        ...accountDetails(account),
        name: account.name,
        accountno: number,
        BRANCH_IDENTIFIER: '001',
        currency: account.currency,
        entity: companies[account.gcif],
      },
      instDetail,
      visibility: 2,
      suspended: (instDetail as Fields).INSTR_SUSP_STATUS,
      children: below.map((each) => nodeOf(each.INSTR_SUB_ACC_NO, each, [...above, number])),
    };
  };
  const takers = [...new Set(instructions.map(({ INSTR_MASTER_ACC_NO }) => INSTR_MASTER_ACC_NO))];
  // A top takes money and isn't the giving side of any of these rows. The rows only choose the
  // tops: nodeOf still looks through all instructions for what lies below.
  const treesOf = (rows: Instruction[]): Fields[] =>
    takers
      .filter((number) => !drawn.has(number) && !rows.some(({ INSTR_SUB_ACC_NO }) => INSTR_SUB_ACC_NO === number))
      .map((number) => nodeOf(number, ' ', []));
  // If A takes from B in an instruction marked T, and B from A in its opposite, both give as well,
  // so the first pass finds no top. The second ignores the T row when it chooses tops, and B
  // stands on top.
  const trees = [...treesOf(instructions), ...treesOf(instructions.filter(({ INSTR_TRACKER }) => INSTR_TRACKER !== 'T'))];
  return { success: 'true', ORGVIEW_CHART_LIST: trees };
};

interface ChartNode {
  text: Fields;
  toolTip?: string;
  suspended?: unknown;
  children: ChartNode[];
}
/**
 * Returns the nodes themselves, not copies, so what is written to them shows in the trees.
 */
const familyOf = (node: ChartNode): ChartNode[] => [node, ...node.children.flatMap(familyOf)];

/** The loan that the sweeps have made between the two accounts, in either direction. */
function loanOf({ ledger, user }: Call, { INSTR_ICL_ID, INSTR_MASTER_ACC_NO }: Instruction): Fields {
  const agreement = agreementsOf({ ledger, user }).find(({ AGRMNT_ID }) => AGRMNT_ID === INSTR_ICL_ID);
  const master = findAccount(ledger, user.gcif, INSTR_MASTER_ACC_NO);
  // The empty result adds no loan fields where it is spread into a row.
  if (!agreement || !master) return {};
  const lent = lentBy(ledger, master, isUnder(agreement));
  const amount = (units: number) =>
    sentenceFor(user.settings, amountWithCurrency(amountText(Math.max(0, units), master.currency), master.currency));
  // The sign tells the direction: at -500 units, LENDING_AMT shows 0 and BORROWING_AMT shows 500
  // units, in the master account's currency.
  return { LOAN_TYPE: 'Y', LENDING_AMT: amount(lent), BORROWING_AMT: amount(-lent) };
}

/** Every live structure of the company, in one chart. Its colours tell what accounts do there. */
export const allStructures: Answer = (call) => {
  const { ledger, user } = call;
  const today = dateOrder(dateText(new Date()));
  const live = ledger.liquidity.structures.filter(({ gcif, STR_STATUS }) => gcif === user.gcif && STR_STATUS !== 'T');
  const tops = live.flatMap((structure) => {
    const { INSTR_LIST, STR_ID, STR_GRPID, STR_NAME } = structure;
    // Copies, so that the fields for the chart don't end up in the ledger's instructions.
    const rows = INSTR_LIST.map((row) => ({
      ...row,
      STR_ID,
      STR_GROUP_ID: STR_GRPID,
      SWP_TYPE_DESC: words(...texts[`LBL_SWP_TYPE_${row.INSTR_SWP_TYPE}`]),
      MASTER_ACCTNAME: row.INSTR_MASTER_ACC_NAME,
      SUB_ACCTNAME: row.INSTR_SUB_ACC_NAME,
      ...loanOf(call, row),
    }));
    // A call for each structure keeps their trees apart: an account drawn for one is still drawn
    // for the next.
    const charts = (chart({ ...call, data: { INSTR_LIST: rows } }) as { ORGVIEW_CHART_LIST: ChartNode[] }).ORGVIEW_CHART_LIST;
    for (const each of charts.flatMap(familyOf)) {
      each.toolTip = String(STR_NAME);
      // A pause of the whole structure covers all its nodes; otherwise the mark that chart took
      // from the single instruction stays.
      if (isPaused(structure, today)) each.suspended = 'Y';
    }
    // The structure's name stands in the field for the branch's city.
    for (const top of charts) top.text.city = STR_NAME;
    return charts;
  });
  const all = tops.flatMap(familyOf);
  // Counts across all structures, so it needs the complete list. The node itself is one of the
  // matches, hence more than one.
  const isRepeated = ({ text }: ChartNode) => all.filter((other) => other.text.accountno === text.accountno).length > 1;
  for (const node of all) {
    // Tops are asked for first, since they have children too and would otherwise turn green.
    const role = tops.includes(node) ? 'ORANGE' : node.children.length ? 'GREEN' : 'BLUE';
    node.text.LEGEND = [role, ...(isRepeated(node) ? ['LEG_REPEATED'] : []), ...(node.suspended === 'Y' ? ['LEG_SUSPEND'] : [])];
  }
  return {
    ORGVIEW_CHART_LIST: tops,
    LEGEND_LIST: legendCodes.filter((code) => all.some(({ text }) => (text.LEGEND as string[]).includes(code))),
  };
};
export const chartTexts = {
  LBL_LEG_ME: ['Collects money', 'يجمع الأموال'],
  LBL_LEG_MB: ['Collects and passes on', 'يجمع ويحوّل'],
  LBL_LEG_SE: ['Gives or gets money', 'يعطي أو يتلقى'],
  LBL_LEG_REPEATED: ['Stands in several places', 'يظهر في أكثر من موضع'],
  LBL_LEG_SUSPENDED: ['Paused', 'موقوف'],
  LBL_LENDING_AMT: ['Lent', 'أُقرض'],
  LBL_BORROWING_AMT: ['Borrowed', 'اقتُرض'],
} satisfies Record<string, Pair>;
/**
 * The legend follows this order and leaves out codes that no node has. The constant may stand
 * below allStructures because it is read only when that is called.
 */
const legendCodes = ['ORANGE', 'GREEN', 'BLUE', 'LEG_REPEATED', 'LEG_SUSPEND'];

/**
 * Rows appear in this order. A name also decides the format of its value, and each needs its LBL_
 * text.
 */
const shownProperties = [
  'INSTR_SUB_ACC_NAME',
  'INSTR_MASTER_ACC_NAME',
  'INSTR_SWP_TYPE',
  'INSTR_TRANSFER_AMOUNT',
  'INSTR_MIN_BALANCE',
  'INSTR_MAX_BALANCE',
  'INSTR_CR_MARGIN',
  'INSTR_DR_MARGIN',
  'NEXT_ACTION_DATE',
  'INSTR_START_DATE',
  'INSTR_END_DATE',
];
/** Details of what the user has pressed in the chart; nothing before that. */
export const properties: Rows = (call) => {
  const { params, ledger, user } = call;
  const structure = ledger.liquidity.structures.find(
    (each) => each.gcif === user.gcif && keyOf(each) === keyOf({ STR_ID: params.NBR_STRCID, STR_GRPID: params.NBR_STRGRPID }),
  );
  const row = structure?.INSTR_LIST.find(({ INSTR_ID }) => String(INSTR_ID) === params.NBR_INSTRID);
  if (!structure || !row) return [];
  const currency = String(row.INSTR_SUB_CCY_CODE);
  // The list shows only texts, so days and amounts are written here in the reader's way.
  const amount = (text: string) => sentenceFor(user.settings, text);
  const shown = (name: string) => {
    if (name === 'INSTR_SWP_TYPE') return words(...texts[`LBL_SWP_TYPE_${row[name]}`]);
    // INSTR_MIN_BALANCE, for example, is written with the currency of the sub account, while
    // NEXT_ACTION_DATE matches nothing here and goes on to the day format.
    if (/AMOUNT|BALANCE|MARGIN/.test(name)) return amount(amountWithCurrency(String(row[name]), currency));
    return name.endsWith('_DATE') ? dayFor(user.settings, String(row[name])) : row[name];
  };
  const last = lastMove(ledger, structure, row);
  const loan = loanOf(call, row);
  // Fields without a value get no row. loanOf fills both loan fields or neither, so these rows
  // appear together.
  return [
    ...shownProperties.filter((name) => row[name]).map((name) => ({ PARTICULARS: words(...texts[`LBL_${name}`]), VALUE: shown(name) })),
    ...(['LENDING_AMT', 'BORROWING_AMT'] as const)
      .filter((name) => loan[name])
      .map((name) => ({ PARTICULARS: words(...chartTexts[`LBL_${name}`]), VALUE: loan[name] })),
    ...(last
      ? [
          {
            PARTICULARS: words('Moved last', 'آخر ترحيل'),
            VALUE: `${amount(amountWithCurrency(amountText(last.booking!.taken, last.booking!.debit.currency), last.booking!.debit.currency))}, ${dayFor(user.settings, last.madeOn)}`,
          },
        ]
      : []),
  ];
};
