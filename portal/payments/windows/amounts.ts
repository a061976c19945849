// The amount of a payment window: the one that leaves the account or, if the user may choose, the one that arrives. The bank works out the other.
import { refuse } from '../../shell/ask';
import { AMOUNTS, get } from '../../shell/fields';
import { change, type Form, type Row, type Rule, type Step } from '../../shell/form';
import { aboveZero } from '../../shell/steps';
import type { FormManager } from '../../../framework/forms/manager';
import type { Sides } from './first-values';

const [DEBIT, CREDIT] = AMOUNTS;

interface AmountRules extends Required<Pick<Form, 'on' | 'shown' | 'sent'>> {
  isPaid: Step;
}
export function amountRules({ account, payee }: Sides, isChosen = false): AmountRules {
  const arrives = ({ AMOUNT_TYPE }: Row): boolean => isChosen && AMOUNT_TYPE === 'C';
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
    shown: { [DEBIT]: (fm) => !isArriving(fm), [CREDIT]: isArriving },
    // The other amount isn't sent: it may be from before a change, and contradict this one.
    sent: {
      [DEBIT]: (typed, data) => (arrives(data) ? '' : typed),
      [CREDIT]: (typed, data) => (arrives(data) ? typed : ''),
      AMOUNT_TYPE: (_, data) => (arrives(data) ? 'C' : 'D'),
      // A payment that was made in the bank's own form has this value, too: it must say the same.
      DEB_AMT_RADIO: (radio, data) => (radio && arrives(data) ? '1' : radio),
    },
    // While an account is missing, the form asks for that: the amount could not be typed.
    isPaid: (fm, button) =>
      isChosen && !hasAccounts(fm) ? undefined : aboveZero({ [isArriving(fm) ? CREDIT : DEBIT]: 'ERR_INVAL_DEBT_AMT' })(fm, button),
  };
}
