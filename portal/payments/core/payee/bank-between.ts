// The bank in between, through which a payment abroad may go. Which ones there are depends on the payee's bank and the currency.
import { asList } from '../../../../framework/core/lists';
import { answerTo, ifAnswered } from '../../../shell/answers';
import { ask, type Codes } from '../../../shell/ask';
import { fillList } from '../../../shell/choices';
import { change, pick, type Row, type Rule, type Rules } from '../../../shell/form';
import { isKept } from '../../../shell/saved';
import { get, isViewMode } from '../../../shell/fields';
import type { FormManager } from '../../../../framework/forms/manager';

const LIST = 'BANK_NAME';
const listed = new WeakMap<FormManager, Row[]>();

interface Between {
  codes: Codes;
  /** What the list of these banks is loaded with. */
  params(fm: FormManager): Record<string, string>;
  /** Form field <- field of the bank in between. */
  fill: Record<string, string>;
}
/** A single bank may come without a list around it. */
interface Reply {
  INTER_BANK_LIST?: Row | Row[];
  JSON_MAP?: { INTER_BANK_LIST?: Row | Row[] };
}

export function bankBetween({ codes, params, fill }: Between): Rules {
  const chosenBank = (fm: FormManager): Row => ({
    ...Object.fromEntries(Object.entries(fill).map(([field, column]) => [column, get(fm, field)])),
    BANK_NAME: get(fm, LIST),
  });
  async function list(fm: FormManager): Promise<void> {
    const asked = params(fm);
    if (Object.values(asked).every((value) => !value)) return;
    const found = await answerTo(
      fm,
      () => params(fm),
      async () => ({ reply: await ifAnswered(ask<Reply>(codes, 'INTER_BANK', asked)) }),
    );
    if (!found) return;
    const { reply } = found;
    const chosen = get(fm, LIST);
    // Without an answer, a saved payment keeps the bank that was chosen for it.
    const banks: Row[] = reply ? asList(reply.JSON_MAP?.INTER_BANK_LIST ?? reply.INTER_BANK_LIST) : chosen ? [chosenBank(fm)] : [];
    const names = banks.map(({ BANK_NAME }) => BANK_NAME);
    listed.set(fm, banks);
    fillList(fm, LIST, names);
    if (names.includes(chosen)) fm.model.setValue(LIST, chosen);
    // A bank that isn't in the list is removed: it would be sent, though the list doesn't show it.
    else if (chosen) change(fm, { reset: [LIST, ...Object.keys(fill)] });
  }
  /** For another payee or currency: removes the chosen bank, and loads the list again. */
  const listAnew: Rule = (fm) => {
    change(fm, { reset: [LIST, ...Object.keys(fill)] });
    return list(fm);
  };
  const chosen: Rule = (fm, name: string) =>
    change(fm, { set: pick(listed.get(fm)?.find(({ BANK_NAME }) => BANK_NAME === name) ?? {}, fill) });
  const listAgain = (fm: FormManager) => (get(fm, 'BENE_BANK_BIC') && !isViewMode(fm) ? list(fm) : undefined);
  return {
    vyrpostmodelload: { form: listAgain },
    vyrafterinitialized: { form: (fm) => (isKept(fm) ? listAgain(fm) : undefined) },
    vyrafterselect: { BENE_ACC_NO: listAnew, BENE_BANK_NAME: listAnew },
    vyrchange: { [LIST]: chosen, INPUT_CREDIT_AMOUNT_CURR: listAnew },
  };
}
