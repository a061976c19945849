// Who bears the charges of the banks on the way.
import { toChoices } from '../../../framework/forms/choices';
import { change, type Ids, type Rules } from '../../shell/form';
import { get, isViewMode } from '../../shell/fields';
import type { FormManager } from '../../../framework/forms/manager';

const [PAYS, BEARS] = ['INPUT_DEBIT_ORG_ACC_NO', 'CHARGE_ACC_NUMBER'];

/** Two words for the same. Each form offers one of them. */
const otherWord: Record<string, string> = { OUR: 'Our', Our: 'OUR', SHA: 'Shared', Shared: 'SHA' };

/** If the company bears charges, the paying account pays them, unless the user names another: that one stays when the paying account changes. */
export function chargedAccount(charged: Ids): Rules {
  const paying = new WeakMap<FormManager, string>();
  const note = (fm: FormManager): void => void paying.set(fm, get(fm, PAYS));
  const follow = (fm: FormManager): void =>
    change(fm, { unmark: [BEARS], set: { [BEARS]: charged.includes(get(fm, 'CHARGES_TO')) ? get(fm, PAYS) : '' } });
  const anotherPays = (fm: FormManager): void => {
    if (['', paying.get(fm)].includes(get(fm, BEARS))) follow(fm);
    note(fm);
  };
  /** For a form that opens with an account, which triggers no choice. */
  const begin = (fm: FormManager): void => (isViewMode(fm) || get(fm, BEARS) ? undefined : follow(fm));
  /** A payment that was made in another form would show nobody who bears them. */
  const inOwnWord = (fm: FormManager): void => {
    const offered = toChoices(fm.findField('CHARGES_TO')?.config?.addData ?? []).map(({ rawKey }) => rawKey);
    const [word, other] = [get(fm, 'CHARGES_TO'), otherWord[get(fm, 'CHARGES_TO')]];
    if (offered.includes(word) || !offered.includes(other)) return;
    change(fm, { set: { CHARGES_TO: other } });
    begin(fm);
  };
  return {
    vyrpostmodelload: { form: [begin, note] },
    vyrafterinitialized: { form: [inOwnWord, note] },
    vyrchange: { CHARGES_TO: follow },
    vyrafterselect: { [PAYS]: anotherPays },
    vyrclearlookup: { [PAYS]: anotherPays },
  };
}
