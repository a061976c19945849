// The programmes in which a company buys or sells. The form's currencies and items depend on the chosen one.
import { entriesOf } from '../../framework/core/lists';
import { toDateText } from '../../framework/forms/formats';
import { ask, type Codes } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { get } from '../shell/fields';
import { change, join, type Row, type Rule, type Rules } from '../shell/form';
import { agreedTo } from './say';
import { isRead } from './items';
import type { FormManager } from '../../framework/forms/manager';

interface Reply {
  /** The programmes stand under the name of the form's field for them, and have their IDs under the same name. */
  DETAIL: Row;
  PROG_DATE?: Row;
  CURRENT_BUSINESS_DATE?: string;
}
const replies = new WeakMap<FormManager, Reply>();
/** The companies that this one can trade with in its programmes. The bank may name them by their numbers only. */
export const partnersOf = (fm: FormManager): Row[] =>
  entriesOf<Row | string>(replies.get(fm)?.DETAIL.INPUT_CIF).map((each) => (typeof each === 'object' ? each : { COUNTER_PARTY_CIF: each }));
export const todayFor = (fm: FormManager): string => replies.get(fm)?.CURRENT_BUSINESS_DATE ?? toDateText(new Date());

interface Chosen {
  codes: Codes;
  programme: string;
  currency: string;
  /** Further fields that are emptied when another programme is chosen. */
  gone?: readonly string[];
  hasItems(fm: FormManager): boolean;
  /** Empties the items, and what was worked out from them. */
  begin(fm: FormManager): void;
  loaded?(fm: FormManager): void;
}

/**
 * The prices of items depend on the programme and the currency. When the user chooses another one, they are asked whether to begin the list anew.
 */
export function programmeRules({ codes, programme, currency, gone = [], hasItems, begin, loaded }: Chosen): Rules {
  const offerCurrencies = (fm: FormManager): void => {
    const { [programme]: programmes, PO_CCY = '' } = replies.get(fm)?.DETAIL ?? {};
    const { CURRENCIES, PARTNER_NAME = '' } = entriesOf<Row>(programmes).find((row) => row[programme] === get(fm, programme)) ?? {};
    // Without a list for the programme, the field keeps its own, and the company's usual currency is chosen.
    if (CURRENCIES) fillList(fm, currency, CURRENCIES);
    else if (!get(fm, currency)) change(fm, { set: { [currency]: PO_CCY } });
    // The partner's name, for the approver: the bank's record only has a code.
    if (!isRead(fm)) change(fm, { set: { OTHER_PARTY: PARTNER_NAME } });
  };
  const load = async (fm: FormManager): Promise<void> => {
    const reply = await ask<Reply>(codes, 'GET_PO_PROGRAM_NAME');
    replies.set(fm, reply);
    offer(
      fm,
      programme,
      entriesOf<Row>(reply.DETAIL[programme]).map((row) => ({ ...row, LABEL: `${row.PROGRAM_NAME} - ${row[programme]}` })),
      programme,
      'LABEL',
    );
    offerCurrencies(fm);
    change(fm, { set: { [`${programme}_BEFORE`]: get(fm, programme), [`${currency}_BEFORE`]: get(fm, currency) } });
    if (reply.PROG_DATE)
      change(fm, { set: { PROG_EFFECTIVE_DATE: reply.PROG_DATE.EFFECTIVE_DATE, PROG_EXP_DATE: reply.PROG_DATE.EXP_DATE } });
    if (!isRead(fm)) loaded?.(fm);
  };
  const another =
    (field: string, reset: readonly string[], then?: (fm: FormManager) => void): Rule =>
    async (fm, value = '') => {
      const before = get(fm, `${field}_BEFORE`);
      if (value === before) return;
      if (hasItems(fm) && !(await agreedTo('LBL_EMPTY_ITEMS'))) return change(fm, { set: { [field]: before } });
      change(fm, { reset, set: { [`${field}_BEFORE`]: value } });
      then?.(fm);
      begin(fm);
    };
  return join(
    { vyrafterinitialized: { form: load } },
    { vyrchange: { [programme]: another(programme, [currency, ...gone], offerCurrencies), [currency]: another(currency, []) } },
  );
}
