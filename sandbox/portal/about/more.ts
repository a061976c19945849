import type { Ledger } from '../ledger';
import { amountText, amountWithCurrency } from '../money';
import { chargesOfTransfer } from '../payments/charges';
import { payeeToKeep } from '../payments/library';
import { abouts } from '../registry';
import type { Fields, Transaction } from '../transactions';
import { inBoth, words, type Pair, type Words } from '../words';
import { fieldsAbout } from './fields';
import type { SentForm } from './sent-form';

type Line = readonly [label: Pair | undefined, value: Pair];

/** Among Arabic words an amount would otherwise stand behind its currency. */
const apart = (text: string): string => `\u2068${text || '–'}\u2069`;

/** Of what changes something, only what becomes different is read, with both values. */
function changesIn(form: SentForm, data: Fields, before: Fields): Line[] {
  const names = (['to', 'account', 'bank', 'provider', 'amount', 'on', 'also'] as const).flatMap((part) => fieldsAbout(form.id, part));
  const changed = names.filter((name) => String(data[name] ?? '') !== String(before[name] ?? ''));
  return [...new Set(changed)].map((name) => {
    const [now, then] = [inBoth(form.textWithCurrency(name)), inBoth(form.textWithCurrency(name, before))];
    return [form.label(name), [`${now[0] || '–'} (before: ${then[0] || '–'})`, `${apart(now[1])} (سابقاً: ${apart(then[1])})`]];
  });
}

/** The first purpose has a place of its own. */
function restOf(form: SentForm): Line[] {
  const names = new Set([...form.filled('purpose').slice(1), ...form.filled('also')]);
  return [...names].map((name) => [form.label(name), inBoth(form.textWithCurrency(name))]);
}

function charges(transaction: Transaction): Line[] {
  const cents = chargesOfTransfer(transaction).reduce((sum, [, each]) => sum + each, 0);
  return cents ? [[['Charges', 'الرسوم'], inBoth(amountWithCurrency(amountText(cents, 'EUR'), 'EUR'))]] : [];
}

/** The first line names them, each with the amount. */
const accountsOfSeveral = ({ data: { BENE_BATCH: payees } }: Transaction): Line[] =>
  Array.isArray(payees) ? (payees as Fields[]).map(({ ACCOUNT_NAME, ACCOUNT_NO }) => [inBoth(ACCOUNT_NAME), inBoth(ACCOUNT_NO)]) : [];

/** From then on the payee can be chosen for any payment. */
const registered = (transaction: Transaction): Line[] =>
  payeeToKeep(transaction) ? [[undefined, ['Becomes a registered beneficiary', 'يصبح مستفيداً مسجلاً']]] : [];

/** Whatever else must be known to decide. A choice may have no label: what was chosen says enough. */
export function moreAbout(ledger: Ledger, transaction: Transaction, form: SentForm): Words {
  const { data } = transaction;
  const before = abouts.get(form.id)?.before?.(ledger, data);
  const lines = [
    ...accountsOfSeveral(transaction),
    ...(before ? changesIn(form, data, before) : restOf(form)),
    ...charges(transaction),
    ...registered(transaction),
  ];
  const textIn = (language: 0 | 1) =>
    lines.map(([label, value]) => `${label ? `${label[language]}: ` : ''}${language ? apart(value[1]) : value[0]}`).join(' · ');
  return words(textIn(0), textIn(1));
}
