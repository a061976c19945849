// A transfer to another customer of this bank, which knows the account and its currency. The form exists in two kinds.
import { answers, answerTo } from '../../shell/answers';
import { ask, askRows, codeParams, orVerdict, text } from '../../shell/ask';
import { change, defineForm, join, merge, readFrom, type Fill, type Ids, type Row, type Rule, type Rules } from '../../shell/form';
import { accountKey, choices } from '../core/choices';
import { firstOf, get, isViewMode, valuesOf } from '../../shell/fields';
import { dropDeal } from '../core/deal/booked-rate';
import { convertAgain } from '../core/deal/deal';
import { listedDeals } from '../core/deal/listed';
import { toOthers } from '../core/to-others';
import { noteAccount, payableFrom, registeredPayee, typedPayee } from '../core/payee/beneficiary';
import { noRate } from '../core/amounts/rate';
import { oneOfTwoAmounts, writtenAmounts, onlyChosenAmount } from '../core/amounts/two-amounts';
import { inBank, ownAccount } from '../forms';
import { whileSo, type States } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const { codes, form: formId } = inBank;
const payees = ['Adhoc', 'Registered'] as const;

/** What the bank says of an account. Our own windows read it in `MATCH`, so a bank may answer nothing else. */
interface Verdict {
  MATCH?: string;
  Flag?: Known;
}
interface Known {
  /** "false" where nobody has such an account. */
  Flag?: string;
  /** Whether this company may pay the account. */
  CROSS_HOST_ALLOW?: string;
  Currency?: string;
}

/** The bank's form may take a typed account in parts. */
const parts = ['IBAN_ACCT_NO1', 'IBAN_ACCT_NO2', 'IBAN_ACCT_NO3'];
const partTyped: Rule = (fm) => {
  const typed = parts.map((part) => get(fm, part).trim());
  change(fm, { choose: { BENE_AC_NO: typed.includes('') ? '' : typed.join('') } });
};

/** The bank's form may take both kinds of payees without a choice between them: then what is entered says which it is, and the other kind goes. */
const takesEither = (fm: FormManager): boolean => !fm.findField('payee_type') && !isViewMode(fm);
const becomes = (fm: FormManager, payee_type: string, kept: Row = {}): void => {
  if (get(fm, 'payee_type') === payee_type || !takesEither(fm)) return;
  change(fm, { choose: { payee_type } });
  change(fm, { set: kept });
};
const typedFields = ['BENE_AC_NO', 'BENE_AC_NAME', ...parts];
const entered: Rules = {
  // Such a bank may not keep which kind it was.
  vyrafterinitialized: {
    form: (fm) =>
      !fm.findField('payee_type') && get(fm, 'BENE_AC_NO') && !get(fm, 'BENE_ACC_NO')
        ? change(fm, { set: { payee_type: payees[0] } })
        : undefined,
  },
  vyrafterselect: { BENE_ACC_NO: (fm) => becomes(fm, payees[1]) },
  vyrchange: Object.fromEntries(
    typedFields.map((field): [string, Rule] => [field, (fm, value) => (value ? becomes(fm, payees[0], { [field]: value }) : undefined)]),
  ),
};
/** Which fields of payees show. The bank's form may also ask in which of the bank's units a typed account is. */
const ofPayees = (shown: States): States => {
  const isKind = (kind: string, others: Ids) => (fm: FormManager) =>
    get(fm, 'payee_type') === kind || (takesEither(fm) && !firstOf(fm, ...others));
  return {
    ...shown,
    ...whileSo(isKind(payees[0], ['BENE_ACC_NO']), ...typedPayee, ...parts, 'COUNTRY_LKP'),
    ...whileSo(isKind(payees[1], typedFields), ...registeredPayee),
  };
};

/** Asks the bank whether this account exists, and in which currency. */
const checkedAtBank =
  (field: 'BENE_AC_NO' | 'BENE_ACC_NO'): Rule =>
  async (fm) => {
    const account = get(fm, field).trim();
    if (!account) return;
    const reply = await answerTo(fm, [field], () =>
      orVerdict(ask<Verdict>(codes, 'BENE_VALIDATION', { BENE_ACC_NO: account }), 'Flag', 'MATCH'),
    );
    if (!reply) return;
    const { Flag: known = {}, MATCH } = reply;
    const isWrong = [known.Flag, MATCH].includes('false');
    const shown = fm.findField(field) ? field : parts[2];
    noteAccount(fm, !isWrong);
    // The account before may have been wrong.
    if (!isWrong && known.CROSS_HOST_ALLOW !== 'Y') return change(fm, { empty: ['ACC_VALID_FLG'], unmark: [shown] });
    if (isWrong) return change(fm, { set: { ACC_VALID_FLG: 'N' }, mark: { [shown]: text('ERR_MSG_BENE_ACCTNO_INVALID') } });
    const { Currency = '' } = known;
    change(fm, {
      set: { ACC_VALID_FLG: 'Y', INPUT_CREDIT_AMOUNT_CURR: Currency, BENE_CURRENCY: Currency, BENE_CCY: Currency },
      unmark: [shown],
    });
    dropDeal(fm);
    return convertAgain(fm);
  };
const accountChecked: Rules = {
  vyrchange: {
    BENE_AC_NO: checkedAtBank('BENE_AC_NO'),
    payee_type: { reset: parts },
    ...Object.fromEntries(parts.map((part) => [part, partTyped])),
  },
  vyrafterselect: { BENE_ACC_NO: checkedAtBank('BENE_ACC_NO') },
};

/** The user has chosen another unit of the bank: the typed account was one of the unit before. */
const unitChosen: Rule = (fm, { UNIT_DESC, COUNTRY_CODE, COUNTRY_NAME, UNIT_ID }: Row) =>
  change(fm, {
    reset: [...parts, 'BENE_AC_NO', 'BENE_CCY'],
    set: {
      COUNTRY_LKP: UNIT_DESC,
      COUNTRY_CODE,
      COUNTRY: COUNTRY_NAME,
      BENE_UNIT_ID: UNIT_ID,
      BENE_UNIT_DESC: UNIT_DESC,
      BENE_BANK_COUNTRY: COUNTRY_NAME,
    },
  });

const accountList = choices(
  { field: 'ACCO_NAME', key: accountKey('BENE_ACC_NO'), text: ['BENE_ACC_NO', 'ACCO_NAME', 'INPUT_DEBIT_CURRENCY'] },
  { ask: (fm) => askRows(codes, 'GET_BENE_ACCOUNTS', valuesOf(fm, ['UNIT_ID', 'CIF_NO'])), askedBy: 'BENE_ACC_NO' },
);

/** Deals are loaded with the codes of transfers between own accounts: that is where the bank has them. */
const deals = listedDeals(ownAccount.codes);

const fill: Fill = { BENE_COUNTRY: 'INPUT_BENE_COUNTRY' };

/** `plain`: payment details without a limit for their length can't have special characters, which some hosts don't read. */
export function checkAtBank({ plain = false } = {}): void {
  const pattern = toOthers({
    form: inBank,
    off: 'No',
    limitBox: 'DAILY_PAYMNT_LIMIT_OWN_P',
    isEveryPeriod: true,
    references: { limit: '_A2T', plain },
    payees,
    fill,
  });
  defineForm({
    ...pattern,
    formId,
    shown: ofPayees(pattern.shown),
    on: merge(
      join(entered, pattern.on, accountChecked, accountList, deals, {
        vyrbeforeload: {
          BENE_ACC_NO: (fm) => ({
            DEBIT_UNIT_ID: get(fm, 'UNIT_ID') || 'NA',
            INPUT_FUNCTION_CODE: codes.function,
            INPUT_SUB_PRODUCT: codes.subProduct,
            CIF_NO: get(fm, 'CIF_NO'),
          }),
        },
        vyrafterselect: { COUNTRY_LKP: unitChosen },
      }),
      { vyrchange: writtenAmounts },
    ),
  });
}

/** Some payments must name an economic activity. The bank decides which, by the payee and the amount that arrives. */
const askActivity: Rule = async (fm) => {
  if (!fm.findField('ECONOMIC_ACTIVITY') || isViewMode(fm)) return;
  await answers(fm);
  const payee = get(fm, 'payee_type') === payees[0] ? 'BENE_AC_NO' : 'BENE_ACC_NO';
  if (!get(fm, payee)) return change(fm, { set: { ptrFlag: '' } });
  const about = ['INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR', payee];
  const reply = await answerTo(fm, about, () =>
    ask<{ ptrFlag?: string }>(codes, 'ECO_ACT_ACC', {
      ...valuesOf(fm, ['INPUT_CREDIT_AMOUNT', 'INPUT_CREDIT_AMOUNT_CURR']),
      BENE_ACC_NO: get(fm, payee),
      IGNORE_MASKING: true,
    }),
  );
  if (reply) change(fm, { set: { ptrFlag: reply.ptrFlag } });
};
/** A payment that is only read shows the activity that was given; otherwise the field shows if the bank wants one. */
const hasActivity = (fm: FormManager): unknown =>
  isViewMode(fm) ? get(fm, 'ECONOMIC_ACTIVITY') : get(fm, 'ptrFlag') === 'Y' && firstOf(fm, 'BENE_ACC_NO', 'BENE_AC_NO');
const activity: Rules = {
  vyrafterinitialized: { form: askActivity },
  vyrafterselect: { BENE_ACC_NO: askActivity },
  vyrclearlookup: { BENE_ACC_NO: askActivity },
  vyrchange: {
    payee_type: askActivity,
    BENE_AC_NO: askActivity,
    INPUT_DEBIT_AMOUNT: askActivity,
    INPUT_CREDIT_AMOUNT: askActivity,
    DEB_AMT_RADIO: { empty: ['ECONOMIC_ACTIVITY'] },
  },
};

/** The kind in which only the chosen amount can be typed, and which may ask for an economic activity. */
export function typeOneAmount(): void {
  const pattern = toOthers({ form: inBank, off: 'N', limitBox: 'DAILY_PAYMNT_LIMIT', references: { limit: '_A2T' }, payees, fill });
  defineForm({
    ...pattern,
    formId,
    sent: { ...pattern.sent, ...readFrom({ economicActivity: 'ECONOMIC_ACTIVITY' }) },
    shown: { ...ofPayees(pattern.shown), ECONOMIC_ACTIVITY: hasActivity },
    enabled: { ...pattern.enabled, ...onlyChosenAmount },
    on: join(entered, merge(pattern.on, oneOfTwoAmounts()), accountChecked, activity, {
      vyrbeforeload: {
        INPUT_DEBIT_ORG_ACC_NO: (fm) => ({
          ...codeParams(codes),
          BALANCE_REQUIRED: true,
          BENE_CURRENCY: get(fm, 'BENE_CURRENCY'),
          ...(get(fm, 'INPUT_BENE_COUNTRY_COD') && { INPUT_BENE_COUNTRY: get(fm, 'INPUT_BENE_COUNTRY_COD') }),
        }),
        BENE_ACC_NO: (fm) => ({ INPUT_FUNCTION_CODE: codes.function, INPUT_SUB_PRODUCT: codes.subProduct, ...payableFrom(fm) }),
      },
      vyrclearlookup: { BENE_ACC_NO: noRate },
    }),
  });
}
