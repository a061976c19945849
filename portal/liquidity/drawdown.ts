// A loan under an agreement: who lends to whom, for how long, and how it is repaid.
import { add, differenceInCalendarDays } from 'date-fns';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { amountsOfAccount, emptyOtherCurrency } from '../shell/account';
import { offer } from '../shell/choices';
import { ifAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, join, lookup, pick, same, type Ids, type Row, type Rule, type Rules } from '../shell/form';
import { isReopened } from '../shell/open';
import { ownedBy } from '../shell/owned';
import { firstValues, isNew } from '../shell/saved';
import { clear } from '../shell/steps';
import { help, say, tellProblem } from './codes';
import './loan-fields';
import { drawdown } from '.';
import { letGo, saves, unlessSame } from './two-accounts';
import type { FormManager } from '../../framework/forms/manager';

const [AGREEMENT, TEMPLATE, FROM, TO] = ['LOAN_TR_AGRMNT_ID', 'LOAN_TR_CRITERIA_TEMP_COMBO_ID', 'LOAN_TR_FROM_ACC_NO', 'LOAN_TR_TO_ACC_NO'];
const [BASE_RATE, AMOUNT, CURRENCY] = ['LOAN_TR_BASE_RATE_NR', 'LOAN_TR_AMOUNT', 'LOAN_TR_CCY'];
const { codes } = drawdown;

/** The agreement's templates, from which the user can choose. */
const proposals = new WeakMap<FormManager, Row[]>();

async function offerBaseRates(fm: FormManager): Promise<boolean> {
  const { BASE_RATE_LIST: rates = [] } = await ask<Row>(codes, 'GET_BASE_RATE_ACTION', {
    PORTAL_FROM_ACC_ID: get(fm, 'LOAN_TR_PORTAL_FROM_ACC_ID'),
  });
  // A rate that isn't in the list is removed: the list would show its first one instead.
  if (!rates.some(({ BASE_RATE_CODE }: Row) => BASE_RATE_CODE === get(fm, BASE_RATE))) change(fm, { empty: [BASE_RATE] });
  offer(fm, BASE_RATE, rates, 'BASE_RATE_CODE', 'BASE_RATE_DESC');
  return rates.length > 0;
}
async function askBaseRates(fm: FormManager): Promise<void> {
  if (await offerBaseRates(fm)) return;
  tellProblem(say('NO_BASE_RATES_SETUP_FOR_AGRMNT'));
  change(fm, { empty: [AGREEMENT] });
}

const takeTemplates = (fm: FormManager, { CRITERIA = [] }: Row): void => {
  proposals.set(fm, CRITERIA);
  offer(fm, TEMPLATE, CRITERIA, 'TEMPLATE_ID', 'TEMPLATE_NAME');
};
const begin: Rule = (fm, reply: Row = {}) => {
  if (String(reply.ENTITLED_FOR_EDIT) === 'false') {
    VYRFORMCONTAINER.closeForm(fm);
    return tellProblem(say('ERR_NOT_ENTITLED'));
  }
  if (reply.CRITERIA) takeTemplates(fm, reply);
  // The templates aren't part of the loan, so they aren't sent with it.
  delete fm.model.md.CRITERIA;
};

/** A saved loan needs the lists from which its values were chosen. */
const offerAgain: Rule = async (fm) => {
  const AGREEMENT_ID = get(fm, AGREEMENT);
  if (isNew(fm) || isReopened(fm) || !AGREEMENT_ID) return;
  const [found] = await Promise.all([ifAnswered(ask<Row>(codes, 'INIT_ACTION', { AGREEMENT_ID })), ifAnswered(offerBaseRates(fm))]);
  if (found) takeTemplates(fm, found);
};

const ofAccounts = (fm: FormManager): Ids => [FROM, TO].flatMap((field) => ownedBy(fm, field));

/** Another agreement has other accounts and terms, and maybe another currency with its own rates. */
const beginAnew: Rule = (fm, row: Row = {}) => {
  change(fm, { empty: [TEMPLATE, FROM, TO, AMOUNT, BASE_RATE, ...ofAccounts(fm)] });
  takeTemplates(fm, row);
};

/** Fills in the template's terms. */
const propose: Rule = async (fm, id) => {
  const chosen = proposals.get(fm)?.find(({ TEMPLATE_ID }) => TEMPLATE_ID === id);
  if (!chosen) return;
  const terms = Object.keys(chosen).filter((field) => field.startsWith('LOAN_TR_'));
  emptyOtherCurrency(fm, [AMOUNT], CURRENCY, chosen[CURRENCY]);
  change(fm, { empty: ofAccounts(fm), set: pick(chosen, same(...terms)) });
  await askBaseRates(fm);
};

const account = (field: string, side: 'FROM' | 'TO', other: string): Rules =>
  join(
    side === 'FROM' ? amountsOfAccount(field, [AMOUNT], CURRENCY, 'INSTR_CCY_CODE') : {},
    lookup(field, {
      params: (fm) => ({ __LOOKUP_NAME: field, AGREEMENT_ID: get(fm, AGREEMENT) }),
      fill: {
        [`LOAN_TR_PORTAL_${side}_ACC_ID`]: 'LOAN_TR_PORTAL_ACC_ID',
        [`LOAN_TR_HOST_${side}_ACC_ID`]: 'LOAN_TR_HOST_ACC_ID',
        [`${side}_ACC_CIF`]: 'ACC_CIF',
        // The amount is in the currency of the lender's account.
        ...(side === 'FROM' && { [CURRENCY]: 'INSTR_CCY_CODE' }),
      },
    }),
    { vyrafterselect: { [field]: { empty: [TEMPLATE] } }, vyrchange: { [field]: unlessSame(field, other, 'ERR_FROMACC_TOACC_EQUAL_CHK') } },
  );

const TENOR = ['LOAN_TR_DAYS', 'LOAN_TR_MONTHS', 'LOAN_TR_YEARS'] as const;
/** With more than 12 months, there is no field for years. */
const takesYears = (fm: FormManager): boolean => !(Number(get(fm, 'LOAN_TR_MONTHS')) > 12);
const daysOf = (fm: FormManager): number => {
  const [days, months, years] = TENOR.map((field) => Number(get(fm, field)) || 0);
  const today = new Date();
  return differenceInCalendarDays(add(today, { days, months, years }), today);
};

const judgeTenor: Rule = (fm) => {
  if (!takesYears(fm)) change(fm, { empty: ['LOAN_TR_YEARS'] });
  const [days, most, terms] = [daysOf(fm), get(fm, 'TENOR_MAX_DAYS'), get(fm, 'LOAN_TR_REPAYMENT_TERMS')];
  const problem = !TENOR.some((field) => get(fm, field))
    ? undefined
    : most && days > Number(most)
      ? say('ERR_LOAN_TENOR_DAYS_GREATER').replace('{0}', most)
      : days <= 0
        ? say('ERR_TENOR_DAYS_ZERO_CHK')
        : undefined;
  change(fm, problem ? { mark: { LOAN_TR_DAYS: problem } } : { unmark: ['LOAN_TR_DAYS'] });
  // A loan for one day is repaid at once.
  change(
    fm,
    days === 1 && terms && terms !== 'PPI'
      ? { mark: { LOAN_TR_REPAYMENT_TERMS: say('ERR_REPAY_TERMS_CHK') } }
      : { unmark: ['LOAN_TR_REPAYMENT_TERMS'] },
  );
};
const hasTenor = (fm: FormManager): boolean => {
  // Without an agreement there is no such question yet.
  if (!get(fm, AGREEMENT) || daysOf(fm) > 0) return true;
  change(fm, { mark: { LOAN_TR_DAYS: say('ERR_TENOR_DAYS_ZERO_CHK') }, focus: 'LOAN_TR_DAYS' });
  return false;
};

const is =
  (field: string, ...values: string[]) =>
  (fm: FormManager): boolean =>
    values.includes(get(fm, field));
const isPostedInCycles = (fm: FormManager): boolean =>
  is('LOAN_TR_POST_INTEREST', 'Y')(fm) && is('LOAN_TR_INTEREST_POSTING_OPTION', 'CYCLE')(fm);

defineForm({
  formId: drawdown.form,
  shown: {
    DRAWDOWN_DETAILS_PANEL: (fm) => get(fm, AGREEMENT),
    LOAN_TR_RATE_REFRESH_FREQ: is('LOAN_TR_TENOR_FIXED_RATE', 'N'),
    LOAN_TR_TENOR_PRTL_REPAYMNT: is('LOAN_TR_REPAYMENT_TERMS', 'PPI', 'RP'),
    LOAN_TR_INTEREST_POSTING_OPTION: is('LOAN_TR_POST_INTEREST', 'Y'),
    LOAN_TR_POSTING_CYCLE: isPostedInCycles,
  },
  enabled: { LOAN_TR_YEARS: takesYears },
  on: join(
    firstValues(codes, ({ additionalConfig: row }) => (row?.AGREEMENT_ID ? { AGREEMENT_ID: row.AGREEMENT_ID } : {})),
    lookup(AGREEMENT, { fill: { [AGREEMENT]: 'LOAN_TR_AGRMNT_ID', TENOR_MAX_DAYS: 'TENOR_MAX_DAYS' } }),
    account(FROM, 'FROM', TO),
    account(TO, 'TO', FROM),
    {
      // A loan that was opened from an agreement's row has that already.
      vyrpostmodelload: { form: begin },
      vyrafterinitialized: { form: offerAgain },
      vyrprevalidate: { form: hasTenor },
      vyrafterselect: { [AGREEMENT]: beginAnew, [FROM]: askBaseRates },
      vyrchange: { [TEMPLATE]: propose, ...Object.fromEntries([...TENOR, 'LOAN_TR_REPAYMENT_TERMS'].map((field) => [field, judgeTenor])) },
    },
  ),
  buttons: { [drawdown.container]: { ...saves, CLEAR: [clear()] } },
  help: help.loans,
  cancelled: letGo('INLOAN'),
});
