// An agreement on loans between two of the company's accounts, new or changed. Its main question is what happens when a loan is due.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { dayNumber } from '../../framework/forms/formats';
import { amountsOfAccount } from '../shell/account';
import { ifAnswered } from '../shell/answers';
import { ask, text } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get } from '../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Ids, type Row, type Rule, type Rules } from '../shell/form';
import { isReopened } from '../shell/open';
import { firstValues, isNew } from '../shell/saved';
import { clear } from '../shell/steps';
import { help, say, tellProblem } from './codes';
import './loan-fields';
import { agreement, amendment } from '.';
import { daysBetween, letGo, saves, unlessSame } from './two-accounts';
import { whileSo, type States } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

const [HEADER, PARTICIPANT, NOTICE] = ['AGRMNT_HEADER_ACC_NO', 'AGRMNT_PRTCPNT_ACC_NO', 'AGRMNT_NOT_PERIOD_DAYS'];
const period: Ids = ['AGRMNT_DAYS', 'AGRMNT_MONTHS', 'AGRMNT_YEARS'];
/** The longest notice, in days. */
const mostNotice = 90;

const isHandled =
  (way: string) =>
  (fm: FormManager): boolean =>
    get(fm, 'AGRMNT_HANDLING_TYPE') === way;
const isRolledOver = isHandled('ROLLOVER');

const emptyOthers: Rule = (fm) =>
  change(fm, { empty: [...(isRolledOver(fm) ? [] : period), ...(isHandled('SETTLE')(fm) ? [] : ['AGRMNT_PARTIAL_REPAY_TYPE'])] });

/** Which fields can be filled in: with more than 27 days there are no months and years, with more than 11 months no years. */
const takes: States = {
  AGRMNT_MONTHS: (fm) => Number(get(fm, 'AGRMNT_DAYS')) <= 27,
  AGRMNT_YEARS: (fm) => Number(get(fm, 'AGRMNT_DAYS')) <= 27 && Number(get(fm, 'AGRMNT_MONTHS')) <= 11,
};
const judgePeriod: Rule = (fm) => change(fm, { unmark: [period[0]], empty: Object.keys(takes).filter((field) => !takes[field](fm)) });

/** A loan that is rolled over needs a period. */
const hasPeriod = (fm: FormManager): boolean => {
  if (!isRolledOver(fm) || period.some((field) => Number(get(fm, field)) > 0)) return true;
  change(fm, { mark: { [period[0]]: say('ERR_ROLLOVER_PERIOD_CHK') }, focus: period[0] });
  return false;
};

/** The notice must be shorter than the agreement. */
const judgeNotice: Rule = (fm) => {
  const [notice, start, end] = [get(fm, NOTICE), get(fm, 'AGRMNT_START_DATE'), get(fm, 'AGRMNT_END_DATE')];
  const [isLong, isBeyond] = [Number(notice) > mostNotice, Boolean(start && end) && Number(notice) >= daysBetween(start, end)];
  const problem =
    notice && !Number(notice)
      ? 'ERR_NP_ZERO_VALIDATE'
      : isLong && isBeyond
        ? 'ERR_NOT_PERIOD_CHK_START_END_NP'
        : isBeyond
          ? 'ERR_NOT_PERIOD_CHK_START_END'
          : isLong
            ? 'ERR_NOT_PERIOD_CHK'
            : undefined;
  change(fm, notice && problem ? { mark: { [NOTICE]: say(problem) } } : { unmark: [NOTICE] });
  const isTurned = Boolean(end) && dayNumber(end) < dayNumber(start);
  change(fm, isTurned ? { mark: { AGRMNT_END_DATE: say('ERR_STR_DATES_COMP_CHK') } } : { unmark: ['AGRMNT_END_DATE'] });
};

/** The terms that hold while the agreement is being changed. */
const asAgreed = new WeakMap<FormManager, Row>();
/** Whether something has changed: otherwise nothing is sent to be approved. */
const changesSomething = (fm: FormManager): boolean => {
  const known = asAgreed.get(fm);
  const now = fm.getModelData();
  const isAsBefore =
    known &&
    Object.keys({ ...known, ...now }).every((field) => !field.startsWith('AGRMNT_') || (now[field] ?? '') === (known[field] ?? ''));
  if (isAsBefore) tellProblem(say('ERR_NOTHING_CHANGED'));
  return !isAsBefore;
};

/** Offers the bank's ways to handle loans. */
function offerWays(fm: FormManager, { LIMIT_BREACH_OPTIONS_LIST: limits, HANDLING_METHOD_TYPES_LIST: ways }: Row): void {
  const offer = (field: string, prefix: string, answered?: string | string[]) => {
    const codes = asList(answered);
    if (codes.length) fillList(fm, field, codes, (code) => say(prefix + code));
  };
  offer('AGRMNT_LIMIT_BREACH_TYPE', 'LBL_LIMIT_BREACH_', limits);
  offer('AGRMNT_HANDLING_TYPE', 'LBL_HANDLING_', ways);
}
/** A saved agreement needs the lists from which its values were chosen. */
const offerAgain: Rule = async (fm) => {
  if (isNew(fm) || isReopened(fm)) return;
  const lists = await ifAnswered(ask<Row>(agreement.codes, 'INIT_ACTION', { INPUT_MODE: 'ADD' }));
  if (lists) offerWays(fm, lists);
};

/** If the agreement can't be written or changed at the moment, says why and closes the form. */
const begin: Rule = (fm, reply: Row = {}) => {
  const { PENDING_TXN_REF_NUM: pending, AMEND_AGRMNT_NOT_ENTITLED: refused, AGRMNT_DTLS: known, ENTITLED_ACCOUNTS: accounts } = reply;
  const problem = [
    pending && `${say('MSG_AGRMNT_PENDING')} ${pending}`,
    refused,
    accounts?.length === 0 && text('ENTL_NOACC_ERR', TRB.CUSER),
  ].find(Boolean);
  if (problem) {
    VYRFORMCONTAINER.closeForm(fm);
    return tellProblem(problem);
  }
  offerWays(fm, reply.INIT_DATA ?? reply);
  // Copies the agreement's terms into the form, so that a corrected change keeps
  // its own. The reference was that of the transaction that made the agreement.
  if (known) {
    change(fm, { set: { ...known, INPUT_REFERENCE_NO: '', INPUT_VER_NO: '' } });
    asAgreed.set(fm, known);
    // After a lost answer, the user is asked whether the next change is the same one: only for the same agreement.
    fm.target = known.AGRMNT_ID;
  }
  delete fm.model.md.AGRMNT_DTLS;
};

/** What identifies an account at the bank. All of it changes with the account, or the loans would be booked on the one before. */
const identity = (side: 'HDR' | 'PPT'): Fill => ({
  [`AGRMNT_PORTAL_${side}_ACC_ID`]: ({ ACC_ID, AGRMNT_PORTAL_ACC_ID = ACC_ID }) => AGRMNT_PORTAL_ACC_ID,
  [`AGRMNT_HOST_${side}_ACC_ID`]: 'AGRMNT_HOST_ACC_ID',
  [`AGRMNT_${side}_ACC_NAME`]: 'AGRMNT_ACC_NAME',
  [side === 'HDR' ? 'HDR_ACC_CIF' : 'PRTCPNT_ACC_CIF']: 'ACC_CIF',
});

/** The rules of an account. The limit is in the lender's currency. */
const account = (field: string, side: 'HDR' | 'PPT', other: string): Rules =>
  join(
    field === HEADER ? amountsOfAccount(field, ['AGRMNT_LIMIT_AMOUNT'], 'AGRMNT_CCY', 'INSTR_CCY_CODE') : {},
    lookup(field, {
      params: () => ({
        __LOOKUP_NAME: field,
        ADD_FUN_CODE: 'BILOAN',
        ADD_PRODUCT_CODE: 'lqdy',
        ADD_SUBPROD_CODE: 'ETLOAN',
        HOST_SUB_PROD_CODE: 'ETLOAN',
      }),
      fill: { ...identity(side), ...(field === HEADER && { AGRMNT_CCY: 'INSTR_CCY_CODE' }) },
    }),
    { vyrchange: { [field]: unlessSame(field, other, 'ERR_HDRACC_PPTACC_EQUAL_CHK') } },
  );

const on = join(account(HEADER, 'HDR', PARTICIPANT), account(PARTICIPANT, 'PPT', HEADER), {
  vyrpostmodelload: { form: begin },
  vyrafterinitialized: { form: offerAgain },
  vyrprevalidate: { form: (fm) => hasPeriod(fm) && changesSomething(fm) },
  vyrchange: {
    AGRMNT_HANDLING_TYPE: emptyOthers,
    ...Object.fromEntries(period.map((field) => [field, judgePeriod])),
    ...Object.fromEntries([NOTICE, 'AGRMNT_START_DATE', 'AGRMNT_END_DATE'].map((field) => [field, judgeNotice])),
  },
});

for (const { form: formId, container, codes } of [agreement, amendment]) {
  defineForm({
    formId,
    shown: {
      // The bank may have them in either group, or in none.
      ...whileSo(isRolledOver, 'SETTLE_INFO_FS_COMPFORM1', 'ROLL_OVER_PERIOD', ...period),
      AGRMNT_PARTIAL_REPAY_TYPE: isHandled('SETTLE'),
      AGRMNT_ID: (fm) => get(fm, 'AGRMNT_ID'),
    },
    enabled: takes,
    on: join(
      firstValues(codes, ({ additionalConfig: row }) => ({
        INPUT_MODE: 'ADD',
        // Lists of loans have another name for it.
        ...((row?.AGREEMENT_ID || row?.AGG_CODE) && { AGREEMENT_ID: row.AGREEMENT_ID || row.AGG_CODE }),
      })),
      on,
    ),
    buttons: { [container]: { ...saves, CLEAR: [clear()] } },
    help: help.loans,
    cancelled: letGo('BILOAN'),
  });
}
