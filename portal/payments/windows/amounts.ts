// The amount of a payment window: the one that leaves the account, or the one that arrives. The bank works out the other.
import { refuse } from '../../shell/ask';
import { AMOUNTS, get, isViewMode } from '../../shell/fields';
import { change, type Form, type Row, type Rule, type Step } from '../../shell/form';
import { aboveZero } from '../../shell/steps';
import type { FormManager } from '../../../framework/forms/manager';
import type { Sides } from './first-values';
import type { OwnWindow } from './stand-in';

const [DEBIT, CREDIT] = AMOUNTS;

interface AmountRules extends Required<Pick<Form, 'on' | 'shown' | 'sent'>> {
  isPaid: Step;
}
/**
 * In some windows the user chooses which amount is fixed. In the others it is the one that leaves, unless the payment was made in a form, with the
 * other one: the payee would get less than was meant.
 */
export function amountRules({ account, payee }: Sides, { forms: [{ set }] }: OwnWindow, isChosen = false, isCard = false): AmountRules {
  const debitFixed = set?.DEB_AMT_RADIO;
  const creditFixed = debitFixed === 'DEBAMT' ? 'PYTAMT' : 'IFT_CREDIT_AMOUNT';
  const arrives = ({ AMOUNT_TYPE }: Row): boolean => !isCard && AMOUNT_TYPE === 'C';
  const side = (_: unknown, data: Row): string => (arrives(data) ? 'C' : 'D');
  const isArriving = (fm: FormManager): boolean => arrives(fm.getModelData());
  const hasAccounts = (fm: FormManager): boolean => Boolean(get(fm, account) && get(fm, payee));
  /** An amount has no currency before both accounts are chosen. */
  const accountsFirst: Rule = (fm, typed: string) => {
    if (!typed || hasAccounts(fm)) return;
    change(fm, { empty: AMOUNTS });
    refuse('DEBIT_BENE_MAND_ERROR', 'LBL_MESSAGE');
  };
  return {
    on: isChosen ? { vyrchange: { AMOUNT_TYPE: { empty: AMOUNTS }, [DEBIT]: accountsFirst, [CREDIT]: accountsFirst } } : {},
    // Whoever approves the payment also reads what leaves, once the bank has worked that out.
    shown: { [DEBIT]: (fm) => !isArriving(fm) || (isViewMode(fm) && get(fm, DEBIT)), [CREDIT]: isArriving },
    // The other amount isn't sent: it may be from before a change, and contradict this one.
    sent: {
      [DEBIT]: (typed, data) => (arrives(data) ? '' : typed),
      [CREDIT]: (typed, data) => (arrives(data) ? typed : ''),
      AMOUNT_TYPE: side,
      // A payment that was made in the bank's own form has these values, too: they must say the same.
      CDFLAG: (flag, data) => flag && side(flag, data),
      DEB_AMT_RADIO: (radio, data) => radio && (arrives(data) ? '1' : debitFixed),
      PYMNT_AMT_RADIO: (radio, data) => radio && (arrives(data) ? creditFixed : '1'),
    },
    // While an account is missing, the form asks for that: the amount could not be typed.
    isPaid: (fm, button) =>
      isChosen && !hasAccounts(fm) ? undefined : aboveZero({ [isArriving(fm) ? CREDIT : DEBIT]: 'ERR_INVAL_DEBT_AMT' })(fm, button),
  };
}
