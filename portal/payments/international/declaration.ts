// The declaration for larger payments abroad, which the bank must report: who sends and who gets the money, and how they are related.
import { answers, answerTo } from '../../shell/answers';
import { ask, type Codes } from '../../shell/ask';
import { change, type Row, type Rule, type Rules } from '../../shell/form';
import { firstOf, get, isOn, isZero, withoutCommas } from '../../shell/fields';
import { dayOf } from '../core/schedule/days';
import { whileSo, type States } from '../../shell/shown';
import type { FormManager } from '../../../framework/forms/manager';

const PANEL = 'FORM_PAYMNT_CBFT_LLD';
const ofSender = ['SENDER_KIMS', 'SENDER_NATIVE_COUNTRY'];
const ofPayee = ['BENE_KIMS', 'BENE_NATIVE_COUNTRY'];
const ofOthers = ['FINANCIAL_RELATIONSHIP_ONE', 'FINANCIAL_RELATIONSHIP', 'BENE_NATIONALITY', 'BENE_CATEGORY'];

interface Declaration {
  codes: Codes;
  /** The form's value for a foreigner. */
  foreign: string;
}

export function declaration({ codes, foreign }: Declaration): { shown: States; on: Rules } {
  const isToSelf = (fm: FormManager): boolean => get(fm, 'IS_SENDER_BENE') === 'Y';
  const isForeign =
    (field: string) =>
    (fm: FormManager): boolean =>
      get(fm, field) === foreign && get(fm, 'IS_SENDER_BENE') !== '';
  const isForeignPayee = (fm: FormManager): boolean => !isToSelf(fm) && isForeign('BENE_NATIONALITY')(fm);

  /** Whether the payment needs a declaration: the bank decides by the amount, but a single one for a later day always does. */
  const judged = async (fm: FormManager): Promise<Row> => {
    const { ptrFlag } = await ask<{ ptrFlag?: string }>(codes, 'LLD_LIMIT_VALIDATION', {
      INPUT_CREDIT_AMOUNT_CURR: firstOf(fm, 'INPUT_CREDIT_AMOUNT_CURR', 'BENE_CURRENCY'),
      INPUT_CREDIT_AMOUNT: withoutCommas(get(fm, 'INPUT_CREDIT_AMOUNT')),
    });
    const [day, today] = [dayOf(get(fm, 'INPUT_VALUE_DATE')), dayOf(get(fm, 'CURRENT_BUSINESS_DATE'))];
    const isLater = day && today && day > today && !isOn(fm, 'SI_OPTION');
    const LLD_AMOUNT = ptrFlag === 'Y' ? 'Y' : 'N';
    return { LLD_AMOUNT, LLD_FLAG: isLater ? 'Y' : LLD_AMOUNT };
  };
  /** The amount that arrives decides, and the bank may still be working it out. */
  const judge: Rule = async (fm) => {
    await answers(fm);
    const set = isZero(get(fm, 'INPUT_CREDIT_AMOUNT'))
      ? { LLD_AMOUNT: 'N', LLD_FLAG: 'N' }
      : await answerTo(fm, ['INPUT_CREDIT_AMOUNT', 'INPUT_VALUE_DATE', 'SI_OPTION'], () => judged(fm));
    if (set) change(fm, { set });
  };
  return {
    shown: {
      [PANEL]: (fm) => get(fm, 'LLD_FLAG') === 'Y',
      ...whileSo(isForeign('SENDER_NATIONALITY'), ...ofSender),
      ...whileSo((fm) => get(fm, 'LLD_FLAG') === 'Y' && !isToSelf(fm), ...ofOthers),
      ...whileSo(isForeignPayee, ...ofPayee),
    },
    on: {
      vyrafterselect: { INPUT_VALUE_DATE: judge, BENE_ACC_NO: judge, INPUT_DEBIT_ORG_ACC_NO: judge },
      vyrchange: {
        INPUT_DEBIT_AMOUNT: judge,
        INPUT_CREDIT_AMOUNT: judge,
        INPUT_VALUE_DATE: judge,
        SI_OPTION: judge,
        // Another rate changes the amount that arrives.
        DEAL_FLAG: judge,
        DEAL_REF_NO: judge,
        IS_SENDER_BENE: (fm, isSelf) => change(fm, { set: { IS_SENDER_BENE: isSelf === 'Y' ? 'Y' : 'N' } }),
      },
    },
  };
}
