/*
 * Handles loans between a company's own accounts: their forms, lists and menus, the answers to the
 * app, and what approval does. A transaction meets the rules twice. `checks` judges it when it is
 * sent, and the handler in `effects` with the same function code runs when it is approved, since
 * the ledger may have changed in between. BILOAN adds an agreement to
 * `ledger.liquidity.agreements`, AMLOAN changes its terms and INLOAN moves money under it.
 * CHANGES_READ on an agreement counts its approved changes, which is how an old copy is told from
 * the present state.
 */
import { accountName } from '../account-label';
import { awaitsApproval } from '../approvals';
import { findAccount, lacks, move } from '../booking';
import {
  clear,
  container,
  currencyFrom,
  form,
  goOn,
  inCurrency,
  list,
  needed,
  rowMenu,
  saveDraft,
  workspaceMenu,
  type Item,
} from '../build';
import { daysFromNow } from '../dates';
import { effects } from '../effects';
import { amountText, unitsOf } from '../money';
import { refusals, refuse } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import type { Fields, Transaction } from '../transactions';
import { words, type Pair, type Words } from '../words';
import { drawn } from './loan-details';
import { added, agreementsOf, baseRatesOf, holdsOn, isUnder, lentBy, partiesTo, roomFor } from './lending';

/**
 * Settings of a lookup field. `dsKeyColumnId` names a column that accountRows fills, so the two
 * have to change together. The drawdown form spreads these settings too, with another list and
 * key, to look up an agreement.
 */
const accounts = {
  widgetId: 'WGT_LOAN_ACCOUNTS',
  widgetProductCode: 'LQDY',
  widgetSubProductCode: 'ETLOAN',
  widgetFunctionCode: 'BILOAN',
  dsKeyColumnId: 'INSTR_ACC_NO',
  columnType: 'string',
};
/**
 * Another list and another key column, which partyRows fills.
 */
const partyLookup = { ...accounts, widgetId: 'WGT_LOAN_PARTIES', dsKeyColumnId: 'LOAN_TR_ACC_NO' };
/**
 * Four digits at most: 9999 fits, 10000 doesn't.
 */
const number = { maxLength: 4, vType: 'NUMERIC' };
/** Only shows with certain answers. */
const at = { visibleInd: 'N' };
/**
 * Groups fields under one id, so that they can be addressed together. The third place of an item
 * is its label, which a panel leaves undefined.
 */
const panel = (id: string, ...items: Item[]): Item => ['PANEL', id, undefined, { items }];

/**
 * The keys are stored in agreements, and roomFor compares them: under WARN an agreement that holds
 * leaves endless room, under REJECT its limit counts. Renaming a key would change how existing
 * agreements behave.
 */
const limits: Record<string, Pair> = {
  REJECT: ['The loan is refused', 'يُرفض القرض'],
  WARN: ['The loan is given, and both are told', 'يُمنح القرض مع إشعار الطرفين'],
};
/**
 * settleLoans extends a due loan only under ROLLOVER. With SETTLE it takes the money back as far
 * as the borrower's balance and the rule on partial payment allow.
 */
const ways: Record<string, Pair> = { ROLLOVER: ['It goes on', 'يُمدد'], SETTLE: ['It is paid back', 'يُسدد'] };
/**
 * Turns codes into text keys, so that the choices of a form and the labels elsewhere share one
 * wording. `named('LBL_HANDLING_', ways)` gives LBL_HANDLING_ROLLOVER and LBL_HANDLING_SETTLE.
 */
const named = (prefix: string, texts: Record<string, Pair>): Record<string, Pair> =>
  Object.fromEntries(Object.entries(texts).map(([code, text]) => [prefix + code, text]));

/**
 * The fields that a new agreement and its amendment have in common. Their names have to begin with
 * AGRMNT_, because termsOf keeps only such fields on approval: a term with another name would be
 * lost without an error. The days, months and years of the panel add up to one period.
 */
const terms: Item[] = [
  ['DATE', 'AGRMNT_START_DATE', ['From', 'من'], needed()],
  ['DATE', 'AGRMNT_END_DATE', ['Until', 'حتى'], needed()],
  ['TEXT', 'AGRMNT_NOT_PERIOD_DAYS', ['Notice, in days', 'مدة الإشعار بالأيام'], needed(number)],
  ['AMOUNT', 'AGRMNT_LIMIT_AMOUNT', ['Lent at most', 'الحد الأقصى للإقراض'], needed(inCurrency('AGRMNT_CCY'))],
  ['HIDDEN', 'AGRMNT_CCY'],
  ['COMBO', 'AGRMNT_LIMIT_BREACH_TYPE', ['Beyond the limit', 'عند تجاوز الحد'], needed({ includeSelectInd: 'Y', choices: limits })],
  ['COMBO', 'AGRMNT_HANDLING_TYPE', ['When a loan is due', 'عند استحقاق القرض'], needed({ includeSelectInd: 'Y', choices: ways })],
  panel(
    'ROLL_OVER_PERIOD',
    ['TEXT', 'AGRMNT_DAYS', ['It goes on for days', 'يمتد أياماً'], number],
    ['TEXT', 'AGRMNT_MONTHS', ['Months', 'أشهراً'], number],
    ['TEXT', 'AGRMNT_YEARS', ['Years', 'سنوات'], number],
  ),
  [
    'COMBO',
    'AGRMNT_PARTIAL_REPAY_TYPE',
    ['Part of it may be paid back', 'السداد الجزئي'],
    needed({ ...at, choices: { Y: ['Yes', 'نعم'], N: ['No', 'لا'] } }),
  ],
];
/**
 * Says which fields describe an agreement, for both of its forms. Apart from the currency, every
 * field of `terms` is here, so a new term belongs in both places.
 */
const about = {
  from: 'AGRMNT_HEADER_ACC_NO',
  to: 'AGRMNT_PRTCPNT_ACC_NO',
  on: 'AGRMNT_START_DATE',
  also: [
    'AGRMNT_END_DATE',
    'AGRMNT_LIMIT_AMOUNT',
    'AGRMNT_LIMIT_BREACH_TYPE',
    'AGRMNT_NOT_PERIOD_DAYS',
    'AGRMNT_HANDLING_TYPE',
    'AGRMNT_DAYS',
    'AGRMNT_MONTHS',
    'AGRMNT_YEARS',
    'AGRMNT_PARTIAL_REPAY_TYPE',
  ],
};
/**
 * New agreements and drawdowns have all three buttons. The amendment takes only SUBMIT from here,
 * so it offers no draft.
 */
const buttons = { SUBMIT: goOn, DRAFT: saveDraft, CLEAR: clear };

/**
 * Each row has the account twice: INSTR_ACC_NO is the name that people read, ACC_ID the number by
 * which the ledger finds it. Agreements keep the same two, as AGRMNT_HEADER_ACC_NO and
 * AGRMNT_PORTAL_HDR_ACC_ID for the lender.
 */
const accountRows: Rows = ({ ledger, user }) =>
  ledger.accounts
    .filter(({ gcif }) => gcif === user.gcif)
    .map((account) => ({ INSTR_ACC_NO: accountName(account), ACC_ID: account.number, INSTR_CCY_CODE: account.currency }));
/** The accounts to choose from: for a loan, only the two of its agreement. */
const partyRows: Rows = (call) => {
  // `agreementsOf` looks only among the user's own company's agreements, so the number of another
  // company's agreement finds nothing.
  const agreement = agreementsOf(call).find(({ AGRMNT_ID }) => AGRMNT_ID === call.params.AGREEMENT_ID);
  // Without an agreement the list is empty; it doesn't fall back to all accounts.
  return (agreement ? partiesTo(call.ledger, agreement) : []).map((account) => ({
    LOAN_TR_ACC_NO: accountName(account),
    LOAN_TR_PORTAL_ACC_ID: account.number,
    LOAN_TR_HOST_ACC_ID: `H1${account.number}`,
    ACC_CIF: account.gcif,
    INSTR_CCY_CODE: account.currency,
  }));
};

/**
 * Codes for the two choices in the agreement forms. They come from the same objects as the
 * wording, so a new code appears in both.
 */
const lists = { LIMIT_BREACH_OPTIONS_LIST: Object.keys(limits), HANDLING_METHOD_TYPES_LIST: Object.keys(ways) };

/** The change of an agreement that waits for approval. */
const waitingFor = ({ ledger, user }: Call, agreement: Fields) =>
  ledger.transactions.find(
    ({ gcif, functionCode, status, data }) =>
      gcif === user.gcif && functionCode === 'AMLOAN' && awaitsApproval(status) && data.AGRMNT_ID === agreement.AGRMNT_ID,
  );

/**
 * Opens the amendment window. The answer has either the agreement or the reference of a change
 * that already waits, never both: while one waits, there are no details to edit.
 */
const beginAmendment: Answer = (call) => {
  const { params, ledger } = call;
  const found = agreementsOf(call).find(({ AGRMNT_ID }) => AGRMNT_ID === params.AGREEMENT_ID);
  if (!found) return refuse('INVALID_DATA');
  const pending = waitingFor(call, found);
  // AGRMNT_DTLS is a copy of the whole agreement, with CHANGES_READ. The app has to send that
  // count back with the change, since isOutdated compares it.
  return {
    success: 'true',
    INIT_DATA: lists,
    ...(pending ? { PENDING_TXN_REF_NUM: pending.reference } : { AGRMNT_DTLS: inWords(ledger, found) }),
  };
};

/** What the bank proposes for loans under an agreement: from either side to the other. */
const criteria = (ledger: Call['ledger'], agreement: Fields): Fields[] => {
  const {
    AGRMNT_HEADER_ACC_NO: header,
    AGRMNT_PORTAL_HDR_ACC_ID: headerId,
    AGRMNT_PRTCPNT_ACC_NO: participant,
    AGRMNT_PORTAL_PPT_ACC_ID: participantId,
  } = agreement;
  // One currency stands for both accounts, because refuseAgreement turns down a pair with two. It
  // stays undefined if neither account is found. PPI is repayment at the end with interest.
  const usual = {
    LOAN_TR_CCY: partiesTo(ledger, agreement)[0]?.currency,
    LOAN_TR_REPAYMENT_TERMS: 'PPI',
    LOAN_TR_TENOR_FIXED_RATE: 'Y',
    LOAN_TR_POST_INTEREST: 'N',
  };
  // The same two accounts with their sides swapped. If the agreement names 0466 as lender and 7730
  // as borrower, LEND goes from 0466 to 7730 and BORROW from 7730 to 0466. refuseLoan accepts both
  // directions.
  return [
    {
      TEMPLATE_ID: 'LEND',
      TEMPLATE_NAME: words('Lend', 'إقراض'),
      LOAN_TR_FROM_ACC_NO: header,
      LOAN_TR_PORTAL_FROM_ACC_ID: headerId,
      LOAN_TR_TO_ACC_NO: participant,
      LOAN_TR_PORTAL_TO_ACC_ID: participantId,
      ...usual,
    },
    {
      TEMPLATE_ID: 'BORROW',
      TEMPLATE_NAME: words('Borrow', 'اقتراض'),
      LOAN_TR_FROM_ACC_NO: participant,
      LOAN_TR_PORTAL_FROM_ACC_ID: participantId,
      LOAN_TR_TO_ACC_NO: header,
      LOAN_TR_PORTAL_TO_ACC_ID: headerId,
      ...usual,
    },
  ];
};
/** An agreement keeps the accounts' names in its maker's language: here they are in both. */
const inWords = (ledger: Call['ledger'], agreement: Fields & { gcif: string }): Fields & { gcif: string } => {
  // Relies on the order of partiesTo, which looks up the lender first. The result is a copy, so
  // the names in the ledger stay as they were.
  const [lender, borrower] = partiesTo(ledger, agreement).map(accountName);
  return { ...agreement, AGRMNT_HEADER_ACC_NO: lender, AGRMNT_PRTCPNT_ACC_NO: borrower };
};
/**
 * A row for the list and for the windows that open from it; they read the agreement's number under
 * different names, so it is there three times. `lentBy` has a sign, seen from the agreement's
 * lender: after lending 500 and borrowing 800 it is −300. The list shows 300, the open amount in
 * either direction.
 */
const agreementRow = (ledger: Call['ledger'], agreement: Fields & { gcif: string }): Fields => ({
  ...agreement,
  LENT_NOW: amountText(Math.abs(lentBy(ledger, partiesTo(ledger, agreement)[0], isUnder(agreement))), String(agreement.AGRMNT_CCY)),
  AGREEMENT_ID: agreement.AGRMNT_ID,
  LOAN_TR_AGRMNT_ID: agreement.AGRMNT_ID,
  TENOR_MAX_DAYS: '365',
  CRITERIA: criteria(ledger, agreement),
});

/**
 * `inWords` has to come before `agreementRow`: the templates in CRITERIA copy the names from the
 * agreement that they are given, and so get them in both languages.
 */
export const agreementRows: Rows = (call) =>
  agreementsOf(call).map((agreement) => agreementRow(call.ledger, inWords(call.ledger, agreement)));

/**
 * The rates depend on the currency of the account that lends: for USD the codes are USDON and
 * USD3M.
 */
const baseRates: Answer = ({ params, ledger, user }) => {
  // An account that isn't the company's leaves `currency` undefined. The answer is then a success
  // with an empty list, not a refusal.
  const { currency } = findAccount(ledger, user.gcif, params.PORTAL_FROM_ACC_ID) ?? {};
  return {
    success: 'true',
    BASE_RATE_LIST: Object.entries(currency ? baseRatesOf(currency) : {}).map(([BASE_RATE_CODE, BASE_RATE_DESC]) => ({
      BASE_RATE_CODE,
      BASE_RATE_DESC,
    })),
  };
};

/** The terms alone, without the transaction that has brought them: the next change is another transaction. */
const termsOf = (data: Fields): Fields => Object.fromEntries(Object.entries(data).filter(([name]) => /^AGRMNT_(?!DTLS)/.test(name)));
/**
 * Makes an approved agreement count. It returns nothing, which means success; the other handlers
 * return a code to refuse.
 */
const agree = ({ liquidity: { agreements } }: Call['ledger'], { data, gcif }: Transaction): void => {
  // The order matters: what follows the spread replaces an AGRMNT_ID that came with the data.
  // Numbers run across all companies, so with two agreements in the list the next is A3. They stay
  // unique as long as none is taken out of the list.
  agreements.push({ ...termsOf(data), gcif, AGRMNT_ID: `A${agreements.length + 1}`, CHANGES_READ: '0' });
};
// Runs when the module is loaded. From then on, approval finds the handler by its function code.
effects.set('BILOAN', agree);
/**
 * Gives the ledger's own object, not a copy: the handler of AMLOAN writes into it. The company is
 * the transaction's, so a number alone can't reach another company's agreement.
 */
const known = ({ liquidity: { agreements } }: Call['ledger'], gcif: string, { AGRMNT_ID }: Fields) =>
  agreements.find((each) => each.gcif === gcif && each.AGRMNT_ID === AGRMNT_ID);
/** A change holds the whole agreement as its maker had read it. It must not undo another change since then. */
const isOutdated = (agreement: Fields, { CHANGES_READ: read }: Fields): boolean => Boolean(read) && read !== agreement.CHANGES_READ;
// Tests again what refuseAmendment tested on sending. Each return comes before the first write, so
// a refused change leaves the agreement as it was.
effects.set('AMLOAN', (ledger, { data, gcif }) => {
  const agreement = known(ledger, gcif, data);
  if (!agreement) return 'INVALID_DATA';
  if (isOutdated(agreement, data)) return 'AGREEMENT_CHANGED';
  // Terms that the change doesn't mention keep their values. The count isn't among the terms, as
  // its name doesn't begin with AGRMNT_, so it is raised here, from '0' to '1'. It stays text
  // because isOutdated compares it with `!==` to what the app sends.
  Object.assign(agreement, termsOf(data), { CHANGES_READ: String(Number(agreement.CHANGES_READ) + 1) });
});

/** The money moves as soon as the loan is approved. */
effects.set('INLOAN', (ledger, transaction) => {
  const { data, gcif } = transaction;
  // Searches only the accounts of the company that the transaction belongs to. A number that isn't
  // found gives undefined, and the next line stops before any money moves.
  const [debit, credit] = [data.LOAN_TR_PORTAL_FROM_ACC_ID, data.LOAN_TR_PORTAL_TO_ACC_ID].map((id) => findAccount(ledger, gcif, id));
  if (!debit || !credit) return 'INVALID_DATA';
  // From here the amount is in the currency's smallest unit: 20000.50 USD is 2000050.
  const taken = unitsOf(String(data.LOAN_TR_AMOUNT), debit.currency);
  // `move` below gets the same number for both sides, which is right only within one currency. An
  // amount below zero would turn the loan round.
  if (debit.currency !== credit.currency || taken <= 0) return 'INVALID_DATA';
  // Other loans may have been approved since this one was sent.
  const agreement = agreementsOf({ ledger, user: { gcif } }).find(({ AGRMNT_ID }) => AGRMNT_ID === data.LOAN_TR_AGRMNT_ID);
  // With a limit of 60,000 and 50,000 lent in the meantime, the room is 10,000: a loan of 20,000
  // is refused, one of exactly 10,000 passes.
  if (agreement && taken > roomFor(ledger, debit, agreement)) return 'LOAN_LIMIT';
  // The term runs from the day of approval, not from the day of sending. Empty days, months or
  // years count as zero. settleLoans takes up only transactions that have both this date and a
  // booking.
  data.LOAN_DUE_ON = added(daysFromNow(0), data, 'LOAN_TR');
  // The answer of `move` becomes the handler's own, so a refusal there also refuses the loan.
  return move(transaction, { debit, taken, credit, given: taken, currency: credit.currency });
});

/**
 * What is wrong with a new loan. Its amount is in the lender's currency, whatever the form says: how many people have to approve it depends
 * on that.
 */
function refuseLoan({ data, ledger, user }: Call): Words[] {
  // The tests below build on one another: first the accounts, then the currency, the amount, the
  // day, the limit and the money. Only the first thing wrong is reported.
  const agreement = agreementsOf({ ledger, user }).find(({ AGRMNT_ID }) => AGRMNT_ID === data.LOAN_TR_AGRMNT_ID);
  const [debit, credit] = [data.LOAN_TR_PORTAL_FROM_ACC_ID, data.LOAN_TR_PORTAL_TO_ACC_ID].map((id) => findAccount(ledger, user.gcif, id));
  const parties = agreement ? partiesTo(ledger, agreement) : [];
  // Without an agreement `parties` is empty and this test fails, so the lines below may rely on
  // `agreement!`. Either account may be the lender, as long as the other is the borrower.
  if (!debit || !credit || debit === credit || !parties.includes(debit) || !parties.includes(credit))
    return [words('Choose the two accounts of the agreement.', 'اختر حسابي الاتفاقية.')];
  if (debit.currency !== credit.currency) return [words('A loan stays within one currency.', 'يبقى القرض ضمن عملة واحدة.')];
  // Needs the lender's account first: how many decimals an amount has depends on its currency.
  const taken = unitsOf(String(data.LOAN_TR_AMOUNT), debit.currency);
  if (taken <= 0) return [refusals.INVALID_DATA];
  // The first and the last day of the agreement both count. This comes before the limit because
  // roomFor still leaves an account what it owes after the end; a drawdown needs a day on which
  // the agreement holds.
  if (!holdsOn(agreement!, daysFromNow(0))) return [words('The agreement doesn’t hold today.', 'الاتفاقية غير سارية اليوم.')];
  // What the lender itself owes under the agreement adds to the room: with a limit of 60,000 and a
  // debt of 5,000, it may give 65,000.
  if (taken > roomFor(ledger, debit, agreement!)) return [refusals.LOAN_LIMIT];
  if (lacks(debit, taken)) return [refusals.FUNDS];
  // Reached only when nothing is wrong. It writes into the transaction's own data and replaces
  // what the form sent under these names.
  Object.assign(data, {
    LOAN_TR_CCY: debit.currency,
    INPUT_DEBIT_AMOUNT: amountText(taken, debit.currency),
    INPUT_DEBIT_CURRENCY: debit.currency,
    // With these fields, forecasts count the loan like any transfer that waits: so nobody borrows a second time for the same gap.
    INPUT_DEBIT_ACC_NO: debit.number,
    BENE_ACC_NO: credit.number,
  });
  // An empty list lets the transaction go on.
  return [];
}

/** Refuses an agreement under which no loan could ever be drawn. */
function refuseAgreement({ data, ledger, user }: Call): Words[] {
  // A set keeps equal currencies once: USD and USD give a size of 1, USD and EUR give 2 and the
  // refusal. The user's company comes after the spread, so it decides whose accounts are searched,
  // whatever the data says.
  const currencies = new Set(partiesTo(ledger, { ...data, gcif: user.gcif }).map(({ currency }) => currency));
  return currencies.size > 1 ? [words('Choose two accounts in one currency.', 'اختر حسابين بعملة واحدة.')] : [];
}

/** The approver of a change reads the agreement's own accounts, whatever the form has sent. */
function refuseAmendment(call: Call): Words[] {
  const { data, ledger, user } = call;
  // Finds only agreements of the user's own company; any other number ends in INVALID_DATA.
  const agreement = known(ledger, user.gcif, data);
  if (!agreement) return [refusals.INVALID_DATA];
  // Comes before the test for an old copy, so that a second sender learns that a decision is due.
  // A change that has been rejected no longer waits, so its maker can send it again.
  if (waitingFor(call, agreement)) return [refusals.DECISION_WAITS];
  // A copy that was read at count 0 is refused once an approved change has raised the count to 1.
  // The user has to open the agreement again.
  if (isOutdated(agreement, data)) return [refusals.AGREEMENT_CHANGED];
  for (const name of ['AGRMNT_HEADER_ACC_NO', 'AGRMNT_PRTCPNT_ACC_NO', 'AGRMNT_CCY']) data[name] = agreement[name];
  return [];
}

/**
 * `as const` keeps each pair a tuple of two texts. Without it, TypeScript would widen them to
 * arrays of any length, which don't fit a Pair.
 */
const yesNo = { choices: { Y: ['Yes', 'نعم'], N: ['No', 'لا'] } } as const;

/**
 * Stands apart from `loans` because the labels at the end are gathered from its forms and texts,
 * so it has to be complete first. A container joins a form to four codes, and the last of them
 * returns in the keys of `replies`: LOAN_AGR opens a new agreement, AMD_AGR an amendment, LOAN_TR
 * a drawdown. Fields with `at` start hidden.
 */
const described: Share[] = [
  form({
    id: 'FORM_LQDY_ICLA',
    title: ['Loan agreement', 'اتفاقية قرض'],
    about,
    items: [
      ['EDITABLE_LOOKUP', 'AGRMNT_HEADER_ACC_NO', ['Lender', 'المقرض'], needed(accounts)],
      ['EDITABLE_LOOKUP', 'AGRMNT_PRTCPNT_ACC_NO', ['Borrower', 'المقترض'], needed(accounts)],
      ...terms,
      ['STATIC', 'AGRMNT_ID', ['Agreement', 'الاتفاقية']],
    ],
  }),
  form({
    id: 'FORM_LQDY_ICLA_AMEND',
    title: ['Change of a loan agreement', 'تعديل اتفاقية قرض'],
    about: {
      ...about,
      // Two accounts may have several agreements.
      name: ({ AGRMNT_ID }) => words(`Change of loan agreement ${String(AGRMNT_ID)}`, `تعديل اتفاقية القرض ${String(AGRMNT_ID)}`),
      // The number is enough to find the agreement, because `agree` counts across all companies.
      before: ({ liquidity }, data) => liquidity.agreements.find(({ AGRMNT_ID }) => AGRMNT_ID === data.AGRMNT_ID),
    },
    items: [
      ['STATIC', 'AGRMNT_ID', ['Agreement', 'الاتفاقية']],
      ['STATIC', 'AGRMNT_HEADER_ACC_NO', ['Lender', 'المقرض']],
      ['STATIC', 'AGRMNT_PRTCPNT_ACC_NO', ['Borrower', 'المقترض']],
      ...terms,
    ],
  }),
  container({ id: 'CONTAINER_ICLA', form: 'FORM_LQDY_ICLA', codes: ['LQDY', 'ETLOAN', 'BILOAN', 'LOAN_AGR'], buttons }),
  container({
    id: 'CONTAINER_ICLA_AMEND',
    form: 'FORM_LQDY_ICLA_AMEND',
    codes: ['LQDY', 'ETLOAN', 'AMLOAN', 'AMD_AGR'],
    buttons: { SUBMIT: buttons.SUBMIT },
  }),
  form({
    id: 'FORM_ACTIVE_TRANS_ICLA',
    title: ['Loan drawdown', 'سحب قرض'],
    about: {
      from: 'LOAN_TR_FROM_ACC_NO',
      to: 'LOAN_TR_TO_ACC_NO',
      account: [],
      amount: 'LOAN_TR_AMOUNT',
      also: [
        'LOAN_TR_AGRMNT_ID',
        'LOAN_TR_BASE_RATE_NR',
        'LOAN_TR_TENOR_FIXED_RATE',
        'LOAN_TR_RATE_REFRESH_FREQ',
        'LOAN_TR_DAYS',
        'LOAN_TR_MONTHS',
        'LOAN_TR_YEARS',
        'LOAN_TR_REPAYMENT_TERMS',
        'LOAN_TR_TENOR_PRTL_REPAYMNT',
        'LOAN_TR_POST_INTEREST',
        'LOAN_TR_INTEREST_POSTING_OPTION',
        'LOAN_TR_POSTING_CYCLE',
      ],
    },
    items: [
      [
        'EDITABLE_LOOKUP',
        'LOAN_TR_AGRMNT_ID',
        ['Agreement', 'الاتفاقية'],
        needed({ ...accounts, widgetId: 'WGT_LOAN_AGREEMENTS', dsKeyColumnId: 'LOAN_TR_AGRMNT_ID' }),
      ],
      ['HIDDEN', 'TENOR_MAX_DAYS'],
      panel(
        'DRAWDOWN_DETAILS_PANEL',
        ['COMBO', 'LOAN_TR_CRITERIA_TEMP_COMBO_ID', ['Terms', 'الشروط'], { includeSelectInd: 'Y' }],
        ['EDITABLE_LOOKUP', 'LOAN_TR_FROM_ACC_NO', ['From', 'من'], needed(partyLookup)],
        ['EDITABLE_LOOKUP', 'LOAN_TR_TO_ACC_NO', ['To', 'إلى'], needed(partyLookup)],
        ['AMOUNT', 'LOAN_TR_AMOUNT', ['Amount', 'المبلغ'], needed(inCurrency('LOAN_TR_CCY'))],
        ['HIDDEN', 'LOAN_TR_CCY'],
        ['TEXT', 'LOAN_TR_DAYS', ['For days', 'المدة بالأيام'], number],
        ['TEXT', 'LOAN_TR_MONTHS', ['Months', 'أشهراً'], number],
        ['TEXT', 'LOAN_TR_YEARS', ['Years', 'سنوات'], number],
        ['COMBO', 'LOAN_TR_BASE_RATE_NR', ['Base rate', 'سعر الأساس'], needed()],
        ['COMBO', 'LOAN_TR_TENOR_FIXED_RATE', ['The rate stays as it is', 'السعر ثابت'], needed(yesNo)],
        [
          'COMBO',
          'LOAN_TR_RATE_REFRESH_FREQ',
          ['New rate', 'تحديث السعر'],
          needed({ ...at, choices: { M: ['Every month', 'كل شهر'], Q: ['Every three months', 'كل ثلاثة أشهر'] } }),
        ],
        [
          'COMBO',
          'LOAN_TR_REPAYMENT_TERMS',
          ['Paid back', 'السداد'],
          needed({
            choices: {
              PPI: ['All at the end, with interest', 'كاملاً مع الفائدة في النهاية'],
              RP: ['In parts', 'على دفعات'],
              IO: ['Interest first', 'الفائدة أولاً'],
            },
          }),
        ],
        ['COMBO', 'LOAN_TR_TENOR_PRTL_REPAYMNT', ['Earlier payments', 'السداد المبكر'], needed({ ...at, ...yesNo })],
        ['COMBO', 'LOAN_TR_POST_INTEREST', ['Interest is booked', 'قيد الفائدة'], needed(yesNo)],
        [
          'COMBO',
          'LOAN_TR_INTEREST_POSTING_OPTION',
          ['When', 'التوقيت'],
          needed({ ...at, choices: { END: ['At the end', 'في النهاية'], CYCLE: ['Again and again', 'دورياً'] } }),
        ],
        [
          'COMBO',
          'LOAN_TR_POSTING_CYCLE',
          ['How often', 'التكرار'],
          needed({ ...at, choices: { M: ['Every month', 'كل شهر'], Q: ['Every three months', 'كل ثلاثة أشهر'] } }),
        ],
      ),
    ],
  }),
  container({ id: 'CONTAINER_ICL', form: 'FORM_ACTIVE_TRANS_ICLA', codes: ['LQDY', 'ETLOAN', 'INLOAN', 'LOAN_TR'], buttons }),
  list({
    widget: 'WGT_LOAN_ACCOUNTS',
    title: ['Accounts', 'الحسابات'],
    codes: ['LQDY', 'ETLOAN', 'BILOAN'],
    rows: accountRows,
    columns: [
      ['INSTR_ACC_NO', ['Account', 'الحساب']],
      ['INSTR_CCY_CODE', ['Currency', 'العملة']],
    ],
  }),
  list({
    widget: 'WGT_LOAN_PARTIES',
    title: ['Accounts', 'الحسابات'],
    codes: ['LQDY', 'ETLOAN', 'INLOAN'],
    rows: partyRows,
    columns: [
      ['LOAN_TR_ACC_NO', ['Account', 'الحساب']],
      ['INSTR_CCY_CODE', ['Currency', 'العملة']],
    ],
  }),
  list({
    widget: 'WGT_LOAN_AGREEMENTS',
    title: ['Loan agreements', 'اتفاقيات القروض'],
    codes: ['LQDY', 'ETLOAN', 'BILOAN'],
    rows: agreementRows,
    columns: [
      ['LOAN_TR_AGRMNT_ID', ['Agreement', 'الاتفاقية']],
      ['AGRMNT_HEADER_ACC_NO', ['Lender', 'المقرض']],
      ['AGRMNT_PRTCPNT_ACC_NO', ['Borrower', 'المقترض']],
      ['LENT_NOW', ['Lent now', 'المُقرض حالياً'], 'amount', currencyFrom('AGRMNT_CCY')],
      ['AGRMNT_LIMIT_AMOUNT', ['At most', 'الحد الأقصى'], 'amount', currencyFrom('AGRMNT_CCY')],
      ['AGRMNT_START_DATE', ['From', 'من'], 'date'],
      ['AGRMNT_END_DATE', ['Until', 'حتى'], 'date'],
    ],
    menu: {
      LOAN_AGREEMENT_DRAW: { label: ['Draw a loan', 'سحب قرض'], needs: 'SAVE_TXN' },
      LOAN_AGREEMENT_AMEND: { label: ['Change', 'تعديل'], needs: 'SAVE_TXN' },
      LOAN_AGREEMENT_LOANS: ['Its loans', 'قروضها'],
      INTEREST_DETAILS: ['Details', 'التفاصيل'],
    },
  }),
  rowMenu('WGT_LIQPOS_SEC', { CONTEXT_LOAN_AGREEMENT: { label: ['Lend from this account', 'الإقراض من هذا الحساب'], needs: 'SAVE_TXN' } }),
  // The app has no rules for this one: it shows the row as the bank describes it.
  form({
    id: 'FORM_INTEREST_DETAILS',
    title: ['Loan agreement', 'اتفاقية قرض'],
    items: [
      ['STATIC', 'LOAN_TR_AGRMNT_ID', ['Agreement', 'الاتفاقية']],
      ['STATIC', 'AGRMNT_HEADER_ACC_NO', ['Lender', 'المقرض']],
      ['STATIC', 'AGRMNT_PRTCPNT_ACC_NO', ['Borrower', 'المقترض']],
      ['STATIC_DATE', 'AGRMNT_START_DATE', ['From', 'من']],
      ['STATIC_DATE', 'AGRMNT_END_DATE', ['Until', 'حتى']],
    ],
  }),
  container({
    id: 'CONTAINER_INTEREST_DETAILS',
    form: 'FORM_INTEREST_DETAILS',
    codes: ['LQDY', 'ETLOAN', 'BILOAN', 'LOAN_AGR'],
    buttons: {},
    exit: 'CLOSE',
  }),
  workspaceMenu('LIQUIDITY', {
    SWEEPS_INIT: { label: ['New structure', 'هيكل جديد'], needs: 'SAVE_TXN' },
    ICLA_INIT: { label: ['New loan agreement', 'اتفاقية قرض جديدة'], needs: 'SAVE_TXN' },
    ICL_INIT: { label: ['Draw a loan', 'سحب قرض'], needs: 'SAVE_TXN' },
  }),
  {
    checks: { INLOAN: refuseLoan, BILOAN: refuseAgreement, AMLOAN: refuseAmendment },
    makersRights: { LQDY: { CALL_TO_ACTION_LAYER: ['INIT_ICLA', 'INIT_ICLD'], LV_ICLA_MENU: ['ICLA_AMEND', 'INIT_INTER_COMP_LOAN'] } },
    replies: {
      'INIT_ACTION LOAN_AGR': () => ({ success: 'true', ...lists, AGRMNT_START_DATE: daysFromNow(0) }),
      'INIT_ACTION AMD_AGR': beginAmendment,
      'GET_BASE_RATE_ACTION LOAN_TR': baseRates,
      'GET_LOAN_DTLS LOANS': drawn,
      'INIT_ACTION LOAN_TR': (call) => {
        // The window opens with or without an agreement. From the menu of an agreement the number
        // comes along; otherwise the user picks one from the list, whose rows bring their own
        // CRITERIA.
        const found = agreementsOf(call).find(({ AGRMNT_ID }) => AGRMNT_ID === call.params.AGREEMENT_ID);
        // If none was found, the spread of undefined adds nothing, and the answer is a plain
        // success.
        return { success: 'true', ...(found && { CRITERIA: criteria(call.ledger, inWords(call.ledger, found)) }) };
      },
    },
    texts: {
      LQDY: {
        ...named('LBL_LIMIT_BREACH_', limits),
        ...named('LBL_HANDLING_', ways),
        LBL_LOANS_TITLE: ['Loans', 'القروض'],
        LBL_LOAN_DTLS_TITLE: ['Loan', 'القرض'],
        LBL_NO_LOANS: ['No loans yet.', 'لا قروض بعد.'],
        LBL_LOAN_ID: ['Loan', 'القرض'],
        LBL_FROM_ACC: ['From', 'من'],
        LBL_TO_ACC: ['To', 'إلى'],
        LBL_LOAN_AMOUNT: ['Amount', 'المبلغ'],
        LBL_GEN_ACC: ['Accounts', 'الحسابات'],
        LBL_INT_CALC_POST: ['Interest', 'الفائدة'],
        LBL_LIM_DTLS: ['Limit', 'الحد'],
        LBL_LIMIT_AMOUNT: ['Lent at most', 'الحد الأقصى للإقراض'],
        LBL_LIMIT_LEFT: ['Still left', 'المتبقي'],
        LBL_TAX_CALC: ['Tax', 'الضريبة'],
        LBL_TAX_RATE: ['On the interest', 'على الفائدة'],
        LBL_DISCLAIMER_TEXT: ['Please note', 'يرجى الملاحظة'],
        ERR_ROLLOVER_PERIOD_CHK: ['Enter for how long the loan goes on.', 'أدخل مدة تمديد القرض.'],
        LBL_YES: ['Yes', 'نعم'],
        LBL_NO: ['No', 'لا'],
        LBL_INT_TYP_ACL_ALLOW: ['Worked out', 'تُحتسب'],
        LBL_INT_POST_ALLOW: ['Booked', 'تُقيد'],
        LBL_INT_POST_OPT: ['When', 'التوقيت'],
        LBL_INT_POST_OPT_END: ['At the end', 'في النهاية'],
        LBL_INT_POST_OPT_CYCLE: ['Again and again', 'دورياً'],
        LBL_REPAY_TERMS_PPI: ['All at the end, with interest', 'كاملاً مع الفائدة في النهاية'],
        LBL_REPAY_TERMS_RP: ['In parts', 'على دفعات'],
        LBL_REPAY_TERMS_IO: ['Interest first', 'الفائدة أولاً'],
        TXN_MSG_BILOAN: ['Loan agreement', 'اتفاقية قرض'],
        TXN_MSG_AMLOAN: ['Change of a loan agreement', 'تعديل اتفاقية قرض'],
        TXN_MSG_INLOAN: ['Loan drawdown', 'سحب قرض'],
        LBL_INT_POST_CYCLE: ['How often', 'التكرار'],
        LBL_POSTING_CYCLE_M: ['Monthly', 'شهري'],
        LBL_POSTING_CYCLE_Q: ['Every three months', 'كل ثلاثة أشهر'],
        LBL_NXT_PST_DT: ['Next on', 'التالي في'],
        LBL_INT_ACCR_CYCLE: ['Counted', 'الاحتساب'],
        LBL_INT_ACCR_CYC_D: ['Daily', 'يومي'],
        LBL_AMT_FRMTO_HEAD: ['Amounts', 'المبالغ'],
        LBL_ITI_BASERATE: ['Base rate', 'سعر الأساس'],
        LBL_ITI_OFF_RATE: ['Added', 'الإضافة'],
        LBL_MIN_MAX_INT_HEAD: ['Lowest – highest', 'الأدنى – الأعلى'],
        MSG_AGRMNT_PENDING: ['A change of this agreement waits for approval:', 'هناك تعديل لهذه الاتفاقية بانتظار الاعتماد:'],
        ERR_HDRACC_PPTACC_EQUAL_CHK: ['Choose another account: nobody lends to themselves.', 'اختر حساباً آخر.'],
        ERR_FROMACC_TOACC_EQUAL_CHK: ['Choose another account: nobody lends to themselves.', 'اختر حساباً آخر.'],
        ERR_NP_ZERO_VALIDATE: ['Notice takes at least a day.', 'مدة الإشعار يوم واحد على الأقل.'],
        ERR_NOT_PERIOD_CHK_START_END_NP: [
          'This is too long: 90 days at most, and less than the agreement lasts.',
          'المدة طويلة: 90 يوماً كحد أقصى وأقل من مدة الاتفاقية.',
        ],
        ERR_NOT_PERIOD_CHK_START_END: ['The agreement doesn’t last that long.', 'مدة الاتفاقية أقصر من ذلك.'],
        ERR_NOT_PERIOD_CHK: ['Notice takes at most 90 days.', 'مدة الإشعار 90 يوماً كحد أقصى.'],
        NO_BASE_RATES_SETUP_FOR_AGRMNT: [
          'The bank has no rates for this account. Choose another agreement.',
          'لا توجد أسعار لهذا الحساب. اختر اتفاقية أخرى.',
        ],
        ERR_LOAN_TENOR_DAYS_GREATER: ['At most {0} days.', '{0} يوماً كحد أقصى.'],
        ERR_TENOR_DAYS_ZERO_CHK: ['A loan takes at least a day.', 'مدة القرض يوم واحد على الأقل.'],
        ERR_REPAY_TERMS_CHK: ['A loan for one day is paid back at its end.', 'يُسدد قرض اليوم الواحد في نهايته.'],
      },
    },
  },
];

/** Where the bank doesn't describe these forms, the portal takes their labels from the texts of this product. */
const labels = Object.fromEntries(
  described.flatMap(({ forms = {}, texts = {} }) =>
    Object.keys(forms).flatMap((id) => Object.entries(texts[id] ?? {}).filter(([key]) => /^LBL_(AGRMNT|LOAN_TR)_/.test(key))),
  ),
);
/**
 * The labels come under the product as well as under their forms. They are gathered by key, so if
 * two forms have the same key, the later form's text counts: a field that several forms share
 * should have the same label in each.
 */
export const loans: Share[] = [...described, { texts: { LQDY: labels } }];
