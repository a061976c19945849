// The window for one instruction of a structure: from which account to which, how much, and when. It serves for new and for changed ones.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { dayNumber } from '../../framework/forms/formats';
import { amountsOfAccount } from '../shell/account';
import { agreed } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { get } from '../shell/fields';
import { change, isComplete, join, lookup, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { openForm } from '../shell/open';
import { close, mayLeave } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { amountFields, limitFields, MOST_ALLOWED, problemsIn, sweepTypes, withoutOthers } from './amounts';
import { asJson, changeAtBank, choicesOf, help, say, sentAs, tellProblem, tools, type LiquidityFunction } from './codes';
import { differences, statusOf } from './instruction-detail';
import { datesFit, unlessSame } from './two-accounts';
import { frequencies, hasOptions, isNeeded, scheduleFields, toForm, toServer } from './schedule';
import { kept, nameOf, numberOf, ofAccount, otherSide, sides, type Side } from './sides';
import { findInstruction, hasBegun, isNew, putInstruction, type Structure } from './structure';
import { furtherTerms, hasOwnTerms, usualTerms } from './terms';
import { catchUp, changeCopy, openCopy } from './working-copy';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';
import type { ItemMetadata } from '../../framework/forms/items';

export interface Instructed {
  /** What the bank has sent to begin with: the user's accounts, kinds of structures, dates. */
  init: Row;
  functionCode: LiquidityFunction;
  /** The structure runs: the instruction can be paused or ended. */
  isLive?: boolean;
  /** If missing, this is the first instruction of a new structure. */
  structure?: Structure;
  /** The accounts of the live structure. The bank wants to know which of an instruction's accounts are new to it. */
  participating?: string[];
  /** Called when the bank's working copy has the instruction. */
  taken(instruction: Row): unknown;
  /** A further request that must succeed before the window closes. */
  deliver?(instruction: Row, fm: FormManager): unknown;
  givenUp?(): void;
}
const opened = (fm: FormManager): Instructed => fm.additionalConfig;

/** The kinds of structures. A bank that doesn't name them says at least when it runs the sweeps of each. */
const kindsIn = ({ SUB_PROD_LIST, SUB_PROD_INT_EXEC_MODE_MAP, SUB_PROD_EXT_EXEC_MODE_MAP }: Row): Row[] =>
  SUB_PROD_LIST ??
  Object.keys({ ...SUB_PROD_INT_EXEC_MODE_MAP, ...SUB_PROD_EXT_EXEC_MODE_MAP }).map((code) => ({
    SUB_PROD_CODE: code,
    SUB_PROD_DESC: code,
  }));

/**
 * The kind of the structure. Some kinds stay within one bank, country or
 * currency: then the second account is searched among those that fit the first.
 */
function kindOf(fm: FormManager): Row {
  const { init, structure } = opened(fm);
  const kind = structure?.SUB_PROD_CODE ?? get(fm, 'SUB_PROD_CODE');
  const found = kindsIn(init).find(({ SUB_PROD_CODE }) => SUB_PROD_CODE === kind);
  return { ...found, SUB_PROD_CODE: kind, MUST_SHARE: asList(found?.MUST_SHARE) };
}
function fitting(fm: FormManager, side: Side): Row {
  const { MUST_SHARE, SUB_PROD_CODE } = kindOf(fm);
  const other = kept(otherSide(side));
  const shared = Object.fromEntries(MUST_SHARE.map((column: string) => [column, get(fm, other[column])]));
  return { ...shared, SUB_PROD_CODE, ENTL_ACC_LIST: asList(opened(fm).init.ENTL_ACC_LIST).join(',') };
}

const account = (field: keyof typeof sides, other: keyof typeof sides): Rules => {
  const side = sides[field];
  return join(
    { vyrchange: { [field]: unlessSame(field, other, 'ERR_SUBACC_MASTERACC_EQUAL_CHK') } },
    side === 'SUB' ? amountsOfAccount(field, [...amountFields, ...limitFields], 'INSTR_SUB_CCY_CODE', 'INSTR_CCY_CODE') : {},
    lookup(field, {
      params: (fm) => fitting(fm, side),
      fill: {
        [numberOf(side)]: 'INSTR_ACC_NO',
        ...Object.fromEntries(Object.entries(kept(side)).map(([from, to]) => [to, from])),
        ...(side === 'SUB' && { [MOST_ALLOWED]: 'MAX_TXN_AMT' }),
      },
      owns: ofAccount(side),
    }),
  );
};

/** The bank's record of the window's values, without the two fields that are only there to be read. */
const toRecord = (values: Row): Row =>
  Object.entries(sides).reduce(
    (row: Row, [field, side]) => {
      const { [numberOf(side)]: number, ...others } = row;
      return { ...others, [field]: number, [nameOf(side)]: values[field] };
    },
    { ...withoutOthers(toServer(values)), TERMS: undefined, INSTR_STATUS: undefined },
  );
/** Removes the days of a pause that is over, so that they don't count for the next one. */
const pauseIn = ({ INSTR_SUSP_STATUS: isPaused }: Row): Row =>
  isPaused === 'Y' ? {} : { INSTR_SUSP_START_DATE: '', INSTR_SUSP_END_DATE: '' };
const toValues = (record: Row): Row =>
  Object.entries(sides).reduce((row: Row, [field, side]) => ({ ...row, [field]: record[nameOf(side)], [numberOf(side)]: record[field] }), {
    ...toForm(record),
    ...pauseIn(record),
    TERMS: hasOwnTerms(record) ? 'Y' : 'N',
    INSTR_STATUS: statusOf(record),
  });

const withoutLimits: Row = Object.fromEntries(limitFields.map((field) => [field, '']));
const judgeAmounts: Rule = (fm) => {
  // Hidden limits don't count: the user couldn't correct them.
  const found = problemsIn({ ...fm.getModelData(), ...(!hasOwn(fm) && withoutLimits) });
  change(fm, {
    unmark: [...amountFields, ...limitFields].filter((field) => !found[field]),
    mark: Object.fromEntries(Object.entries(found).map(([field, key]) => [field, say(key)])),
  });
};

const judgeEnd: Rule = (fm) => {
  // A single sweep begins and ends on its day.
  const [first, field] = isOnce(fm) ? ['INSTR_EXEC_DATE', 'INSTR_EXEC_DATE'] : ['INSTR_START_DATE', 'INSTR_END_DATE'];
  const [start, end, last] = [get(fm, first), get(fm, field), opened(fm).structure?.STR_END_DATE].map(dayNumber);
  const problem = end && end < start ? 'ERR_INSTR_DATES_COMP_CHK' : end && last && end > last ? 'ERR_INSTREND_STREND_DATES_CHK' : undefined;
  change(fm, problem ? { mark: { [field]: say(problem) } } : { unmark: [field] });
};

const judgePause = datesFit([
  ['INSTR_SUSP_START_DATE', 'INSTR_START_DATE', 'follow', 'ERR_INSTR_SUSP_EARLY_CHK'],
  ['INSTR_SUSP_START_DATE', 'INSTR_END_DATE', 'precede', 'ERR_INSTR_SUSP_LATE_CHK'],
  ['INSTR_SUSP_END_DATE', 'INSTR_END_DATE', 'precede', 'ERR_INSTR_SUSP_LATE_CHK'],
  ['INSTR_SUSP_END_DATE', 'INSTR_SUSP_START_DATE', 'follow', 'ERR_SUSPSTART_SUSPEND_COMP_CHK'],
]);

/** Marks the accounts if they don't fit the chosen kind of structure. */
const judgeKind: Rule = (fm) => {
  const { MUST_SHARE } = kindOf(fm);
  const isUnfit = MUST_SHARE.some((column: string) => {
    const [one, other] = Object.values(sides).map((side) => get(fm, kept(side)[column]));
    return one && other && one !== other;
  });
  change(fm, isUnfit ? { mark: { INSTR_MASTER_ACC_NO: say('ERR_KIND_ACCOUNTS_CHK') } } : { unmark: ['INSTR_MASTER_ACC_NO'] });
};

/** The next working day of the bank from whose account the money leaves. */
const nextDay = (fm: FormManager): string => {
  const { init } = opened(fm);
  return init.ALL_HOST_DATES_MAP?.[get(fm, 'SUB_ACC_HOST_ID')]?.DAT_NEXTDAY ?? init.NEXT_BUSINESS_DATE;
};
const [START, PAUSE] = ['INSTR_START_DATE', 'INSTR_SUSP_START_DATE'];
/**
 * A day can't be changed once it has passed in an instruction that the bank already
 * runs. One that has only waited to be sent can still begin on another day.
 */
const isOpenDate = (field: string) => (fm: FormManager) => {
  const { structure, isLive } = opened(fm);
  const id = get(fm, 'INSTR_ID');
  if (!structure || !isLive || isNew(structure, id)) return true;
  const known = findInstruction(structure, id) ?? {};
  return !hasBegun({ ...known, ...pauseIn(known) }[field], nextDay(fm));
};
const limitDates: Rule = (fm) => {
  const limited = [START, 'INSTR_END_DATE', 'INSTR_EXEC_DATE'].filter((field) => field !== START || isOpenDate(START)(fm));
  change(fm, { least: Object.fromEntries(limited.map((field) => [field, nextDay(fm)])) });
};

/** Offers the modes in which the bank runs sweeps of this kind. */
const offerModes: Rule = (fm) => {
  const { init } = opened(fm);
  const chosen = get(fm, 'INSTR_EXEC_MODE');
  const modes = ['EXT', 'INT'].flatMap((kind) =>
    String(init[`SUB_PROD_${kind}_EXEC_MODE_MAP`]?.[kindOf(fm).SUB_PROD_CODE] ?? '').split(','),
  );
  // These are set by the bank: users can neither choose nor leave them.
  const fixed = ['6', '8'];
  const shown = fixed.includes(chosen) ? [chosen] : [...new Set(modes)].filter((mode) => mode && !fixed.includes(mode)).sort();
  fillList(fm, 'INSTR_EXEC_MODE', shown, (mode) => say(`LBL_EXEC_MODE_${mode}`));
  if (!shown.includes(chosen)) change(fm, { empty: ['INSTR_EXEC_MODE'] });
};
const offerChoices: Rule = (fm) => {
  const { init, structure } = opened(fm);
  offer(fm, 'INSTR_CAL_CODE', init.CAL_LIST, 'CAL_CODE', 'CAL_DESC');
  if (!structure) offer(fm, 'SUB_PROD_CODE', kindsIn(init), 'SUB_PROD_CODE', 'SUB_PROD_DESC');
  // The bank may have made one that runs less often than people can choose.
  fillList(fm, 'EVERY', [...new Set([...numbers(12), get(fm, 'EVERY')])].filter(Boolean));
  const often = asList<string>(init.EXEC_FREQ_LIST);
  if (often.length) fillList(fm, 'INSTR_EXE_FREQ', often, (code) => say(`LBL_EXE_FREQ_${code}`));
};

/** The instruction of an open window, as the bank last took it into its working copy. */
const submitted = new WeakMap<FormManager, string>();

/** Sends the instruction to the bank's working copy, and then back to the window that has opened this one. */
async function hand(fm: FormManager, instruction: Row): Promise<void> {
  const { functionCode, structure, taken, deliver } = opened(fm);
  const sent = asJson(instruction);
  const ask = () => {
    const isKnown = structure && findInstruction(structure, instruction.INSTR_ID);
    return changeAtBank(sentAs(functionCode), 'INSTR_SUBMIT', {
      ADD_MORE_SAVE_INSTR_FLG: isKnown ? 'UPDATE_SAVE_CHANGES' : structure ? 'SAVE_CHANGES' : 'ADD_MORE_ACC',
      MODE: isKnown ? 'UPDATE' : 'ADD',
      ...(isKnown && { INSTR_ID: instruction.INSTR_ID }),
      ...sent,
    });
  };
  // If the button is pressed again because the answer of `deliver` was lost, the bank may already have closed its working copy.
  if (submitted.get(fm) !== sent.JSON_DATA) {
    if (structure) {
      // After a lost answer the bank may have the instruction already. What was changed since then changes that one, and doesn't add a second.
      await catchUp(structure);
      await changeCopy(structure, ask, (own) => putInstruction(own, instruction));
    } else await openCopy(ask);
  }
  submitted.set(fm, sent.JSON_DATA);
  await deliver?.(instruction, fm);
  VYRFORMCONTAINER.closeForm(fm);
  await taken(instruction);
}

/** Whether nothing has changed: then nothing is sent to be approved. */
function isAsBefore({ structure, isLive }: Instructed, instruction: Row): boolean {
  const known = isLive && structure && findInstruction(structure, instruction.INSTR_ID);
  if (!known || known.INSTR_TRACKER) return false;
  const before = toRecord(valuesOf(known));
  const isSame = [...Object.keys(sides), 'INSTR_SUSP_STATUS'].every((field) => before[field] === instruction[field]);
  return isSame && !differences(instruction, before).length;
}

const save: Step = (fm) => {
  const { functionCode, participating = [] } = opened(fm);
  const values = toRecord(fm.getModelData());
  const newness = (account: string): string => (participating.includes(account) ? 'N' : 'Y');
  const instruction: Row = {
    ...values,
    ...usualTerms(Object.keys(furtherTerms).filter((field) => !isOpen[field](fm) && !isKept(fm, field))),
    ...(!hasOwn(fm) && withoutLimits),
    ...pauseIn(values),
    // The approver sees which instructions are new or changed.
    ...(functionCode !== 'CRSTRC' && { INSTR_TRACKER: 'N' }),
    ...(participating.length && { IS_SRCACC_NEW: newness(values.INSTR_SUB_ACC_NO), IS_TGTACC_NEW: newness(values.INSTR_MASTER_ACC_NO) }),
  };
  return isAsBefore(opened(fm), instruction) ? tellProblem(say('ERR_NOTHING_CHANGED')) : hand(fm, instruction);
};

/** Ends the instruction once that is approved. The request has it as it is, without what the user has typed since. */
const terminate: Step = async (fm) =>
  (await agreed({ title: say('WIN_TTILE_CANCEL_INSTR'), message: say('WARN_MSG_CACNCEL_INSTR') })) &&
  hand(fm, { ...findInstruction(opened(fm).structure!, get(fm, 'INSTR_ID')), INSTR_TRACKER: 'T', IMM_END_INSTR: 'N' });

const is =
  (field: string, ...values: string[]) =>
  (fm: FormManager) =>
    values.includes(get(fm, field));
const needed = { requiredInd: 'Y' } as const;
const accounts = {
  widgetId: 'WGT_SWEEP_ACCOUNTS',
  widgetProductCode: 'LQDY',
  widgetSubProductCode: 'SWPS',
  widgetFunctionCode: 'CRSTRC',
  dsKeyColumnId: 'ACC_LABEL',
  columnType: 'string',
};
const amount = { linkedCurrComp: 'INSTR_SUB_CCY_CODE', appendCurrencyMode: 'SUFFIX', allowNegative: true, ...needed };
const yesNo = (prefix: string) => ({ addData: choicesOf(prefix, ['N', 'Y']) });
const numbers = (last: number) => Array.from({ length: last }, (_, index) => String(index + 1));

const items = (): ItemMetadata[] => [
  { itemId: 'SUB_PROD_CODE', itemType: 'COMBO', ...needed },
  { itemId: 'INSTR_SUB_ACC_NO', itemType: 'EDITABLE_LOOKUP', startsRow: true, ...needed, ...accounts },
  { itemId: 'INSTR_MASTER_ACC_NO', itemType: 'EDITABLE_LOOKUP', ...needed, ...accounts },
  { itemId: 'INSTR_SWP_TYPE', itemType: 'COMBO', startsRow: true, ...needed, addData: choicesOf('LBL_SWP_TYPE_', Object.keys(sweepTypes)) },
  ...amountFields.map((itemId) => ({ itemId, itemType: 'AMOUNT', ...amount })),
  { itemId: 'INSTR_SUB_CCY_CODE', itemType: 'HIDDEN' },
  { itemId: 'INSTR_EXEC_MODE', itemType: 'COMBO', startsRow: true, ...needed },
  { itemId: 'INSTR_EXE_FREQ', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_EXE_FREQ_', frequencies) },
  { itemId: 'EXE_FREQ_MON_YER_OPTION', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_FREQ_OPTION_', ['DATE', 'WEEKDAY']) },
  { itemId: 'EVERY', itemType: 'COMBO', ...needed },
  { itemId: 'MONTH', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_MON_', numbers(12)) },
  { itemId: 'ORDINAL', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_FREQ_UNIT1_', [...numbers(4), 'L']) },
  { itemId: 'WEEKDAY', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_WEEK_DAY_', numbers(7)) },
  { itemId: 'DAY', itemType: 'COMBO', ...needed, addData: numbers(31).map((rawKey) => ({ rawKey, rawValue: rawKey })) },
  { itemId: 'INSTR_EXEC_DATE', itemType: 'DATE', ...needed },
  { itemId: 'INSTR_CAL_CODE', itemType: 'COMBO', ...needed },
  { itemId: 'INSTR_HOLIDAY_OPTION', itemType: 'COMBO', ...needed, addData: choicesOf('LBL_HOLIDAY_', ['N', 'P', 'C', 'U']) },
  { itemId: 'INSTR_START_DATE', itemType: 'DATE', startsRow: true, ...needed },
  { itemId: 'INSTR_END_DATE', itemType: 'DATE' },
  { itemId: 'TERMS', itemType: 'COMBO', startsRow: true, ...needed, ...yesNo('LBL_TERMS_') },
  ...Object.entries(furtherTerms).map(([itemId, answers]) => ({
    itemId,
    itemType: 'COMBO',
    ...needed,
    addData: choicesOf(`LBL_${itemId}_`, answers),
  })),
  ...limitFields.map((itemId) => ({ itemId, itemType: 'AMOUNT', ...amount, allowNegative: false, requiredInd: 'N' as const })),
  { itemId: 'INSTR_STATUS', itemType: 'TEXT', startsRow: true, mode: 'view' },
  { itemId: 'INSTR_SUSP_STATUS', itemType: 'COMBO', startsRow: true, ...needed, ...yesNo('LBL_SUSP_FLAG_') },
  { itemId: 'INSTR_SUSP_START_DATE', itemType: 'DATE', ...needed },
  { itemId: 'INSTR_SUSP_END_DATE', itemType: 'DATE' },
];

const isOnce = is('INSTR_EXE_FREQ', 'O');
const isOnline = is('INSTR_EXEC_MODE', '8');
/** In these modes the bank sweeps by itself whenever something happens, so there are no terms to set. */
const isUnplanned = is('INSTR_EXEC_MODE', '6', '8');

const hasOwn = is('TERMS', 'Y');
const hasBalanceTypes = (side: Side) => (fm: FormManager) => hasOwn(fm) && get(fm, `${side}_BAL_TYPES`).includes(',');
/** Whether the user can choose an answer. Otherwise the usual one holds. */
const isOpen: Record<keyof typeof furtherTerms, (fm: FormManager) => boolean> = {
  INSTR_SUPP_OVERLAP: hasOwn,
  INSTR_FORCE_DEBIT: (fm) => hasOwn(fm) && !isUnplanned(fm),
  INSTR_REV_IND: (fm) =>
    hasOwn(fm) && kindOf(fm).REVERSAL_ALLOWED === 'Y' && Object.values(sides).every((side) => get(fm, `${side}_REVERSAL_ALLOWED`) === 'Y'),
  INSTR_SUB_BAL_TYPE: hasBalanceTypes('SUB'),
  INSTR_MASTER_BAL_TYPE: hasBalanceTypes('MASTER'),
};

/** The bank need not say again what the accounts of a known instruction allow: with the same accounts it keeps what it has. */
const isKept = (fm: FormManager, field: string): boolean => {
  const { structure } = opened(fm);
  const known = structure && findInstruction(structure, get(fm, 'INSTR_ID'));
  const isRefused = field === 'INSTR_REV_IND' && kindOf(fm).REVERSAL_ALLOWED === 'N';
  return (
    Boolean(known?.[field]) &&
    hasOwn(fm) &&
    !isRefused &&
    Object.entries(sides).every(([name, side]) => known![name] === get(fm, numberOf(side)))
  );
};

const makesLoans = (fm: FormManager): boolean => opened(fm).structure?.PORTAL_SUBPROD === 'ETLOAN';
const isPausable = (fm: FormManager): boolean => Boolean(opened(fm).isLive) && !makesLoans(fm);
const isPaused = (fm: FormManager): boolean => isPausable(fm) && get(fm, 'INSTR_SUSP_STATUS') === 'Y';
const shown = {
  SUB_PROD_CODE: (fm: FormManager) => !opened(fm).structure,
  ...Object.fromEntries(amountFields.map((field) => [field, (fm: FormManager) => sweepTypes[get(fm, 'INSTR_SWP_TYPE')]?.includes(field)])),
  INSTR_EXE_FREQ: (fm: FormManager) => !isOnline(fm),
  EXE_FREQ_MON_YER_OPTION: (fm: FormManager) => !isOnline(fm) && hasOptions(fm.getModelData()),
  ...Object.fromEntries(scheduleFields.map((field) => [field, (fm: FormManager) => !isOnline(fm) && isNeeded(field, fm.getModelData())])),
  INSTR_HOLIDAY_OPTION: (fm: FormManager) => !isOnline(fm),
  ...isOpen,
  ...whileSo(hasOwn, ...limitFields),
  INSTR_SUPP_OVERLAP: (fm: FormManager) => hasOwn(fm) && !isOnline(fm),
  INSTR_START_DATE: (fm: FormManager) => !isOnce(fm),
  INSTR_END_DATE: (fm: FormManager) => !isOnce(fm),
  INSTR_STATUS: (fm: FormManager) => Boolean(opened(fm).isLive) && makesLoans(fm),
  INSTR_SUSP_STATUS: isPausable,
  INSTR_SUSP_START_DATE: isPaused,
  INSTR_SUSP_END_DATE: isPaused,
};

const on: Rules = join(account('INSTR_SUB_ACC_NO', 'INSTR_MASTER_ACC_NO'), account('INSTR_MASTER_ACC_NO', 'INSTR_SUB_ACC_NO'), {
  vyrafterinitialized: { form: [offerChoices, offerModes, limitDates] },
  vyrafterselect: { INSTR_SUB_ACC_NO: [limitDates, judgeAmounts] },
  vyrchange: {
    ...Object.fromEntries([...amountFields, ...limitFields, 'INSTR_SWP_TYPE', 'TERMS'].map((field) => [field, judgeAmounts])),
    INSTR_START_DATE: [judgeEnd, judgePause],
    INSTR_END_DATE: [judgeEnd, judgePause],
    INSTR_EXEC_DATE: judgeEnd,
    INSTR_SUSP_START_DATE: judgePause,
    INSTR_SUSP_END_DATE: judgePause,
    SUB_PROD_CODE: [judgeKind, offerModes],
  },
});

const [DEFINED, AMENDED] = ['INITIATE_SWEEP_WINDOW', 'AMEND_SWEEP_WINDOW'];
const bars: Record<string, Record<string, string>> = {
  [DEFINED]: { SAVE: say('LBL_SAVE_INSTR'), CANCEL: say('LBL_CANCEL') },
  [AMENDED]: { SAVE: say('LBL_SAVE_CHANGE'), TERMINATE: say('LBL_END_INSTR'), CANCEL: say('LBL_CANCEL') },
};
for (const [formId, bar] of Object.entries(bars)) {
  defineWindow({
    formId,
    bar,
    title: say('LBL_INSTRUCTION'),
    bundleKey: TRB.LQDY,
    items: items(),
    shown,
    enabled: { [START]: isOpenDate(START), [PAUSE]: isOpenDate(PAUSE) },
    on,
    width: 760,
    tools,
    help: help.sweeps,
    totalColumns: '2',
    buttons: {
      [formId]: { SAVE: [(fm) => isComplete(fm), save], TERMINATE: [terminate], CANCEL: [mayLeave, (fm) => opened(fm).givenUp?.(), close] },
    },
  });
}

/** Most money is swept daily: for that, the user only chooses the accounts and the amount. */
const usual: Row = {
  INSTR_SWP_TYPE: 'ZB',
  INSTR_TRANSFER_AMOUNT: '0',
  INSTR_EXEC_MODE: '1',
  INSTR_EXE_FREQ: 'D',
  EVERY: '1',
  EXE_FREQ_MON_YER_OPTION: 'DATE',
  INSTR_HOLIDAY_OPTION: 'N',
  INSTR_SUSP_STATUS: 'N',
  TERMS: 'N',
  ...usualTerms(),
};

/** What the window shows of an instruction. */
const valuesOf = (instruction: Row): Row => ({ ...usual, ...toValues(instruction) });

export function openInstruction(context: Instructed, instruction: Row = {}): Promise<void> {
  const {
    structure,
    isLive,
    init: { NEXT_BUSINESS_DATE: next },
  } = context;
  // An instruction that was just added has never run, so it can't be ended.
  const form = isLive && structure && instruction.INSTR_ID && !isNew(structure, instruction.INSTR_ID) ? AMENDED : DEFINED;
  const start = structure?.STR_START_DATE;
  const fresh = {
    ...usual,
    ...(!structure && { SUB_PROD_CODE: kindsIn(context.init)[0]?.SUB_PROD_CODE }),
    INSTR_ID: (structure?.INSTR_LIST.length ?? 0) + 1,
    INSTR_START_DATE: !start || hasBegun(start, next) ? next : start,
  };
  const set = instruction.INSTR_ID ? valuesOf(instruction) : { ...fresh, ...instruction };
  return openForm({ form, container: form, mode: 'edit', exit: 'CUSTOM', set, extra: context });
}
