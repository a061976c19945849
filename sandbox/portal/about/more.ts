import { keepsBiller } from '../bills/library';
import type { Ledger } from '../ledger';
import { dayInWords } from '../dates';
import { amountText, amountWithCurrency } from '../money';
import { chargesOfTransfer } from '../payments/charges';
import { payeeToKeep } from '../payments/library';
import { forReaders } from '../reader';
import { abouts } from '../registry';
import type { Fields, Transaction } from '../transactions';
import { inBoth, words, type Pair, type Words } from '../words';
import { fieldsAbout } from './fields';
import { rowsOnlyIn, type SentForm } from './sent-form';

type Line = readonly [label: Pair | undefined, value: Pair];

/** Among Arabic words an amount would otherwise stand behind its currency. */
const apart = (text: string): string => `\u2068${text || '–'}\u2069`;

const between = ['PAY_THROUGH', 'INTER_BANK_DETAILS', 'BENE_BETWEEN'];

/** Among forty items, nobody would find the one that has changed. */
const withoutSameRows = (data: Fields, other: Fields, names: readonly string[]): Fields => ({
  ...data,
  ...Object.fromEntries(
    names
      .filter((name) => Array.isArray(data[name]) && Array.isArray(other[name]))
      .map((name) => [name, rowsOnlyIn(data[name] as Fields[], other[name] as Fields[])]),
  ),
});

/** Of a change, approvers read only the values that become different, old and new. */
function changesIn(form: SentForm, sent: Fields, earlier: Fields): Line[] {
  const names = (['to', 'account', 'bank', 'provider', 'bic', 'amount', 'on', 'also'] as const).flatMap((part) =>
    fieldsAbout(form.id, part),
  );
  const [data, before] = [withoutSameRows(sent, earlier, names), withoutSameRows(earlier, sent, names)];
  const changed = [...names, ...form.namesIn(between)].filter((name) =>
    Array.isArray(data[name]) ? form.text(name, data) !== form.text(name, before) : String(data[name] ?? '') !== String(before[name] ?? ''),
  );
  return [...new Set(changed)].map((name) => {
    const [now, then] = [inBoth(form.textWithCurrency(name, data)), inBoth(form.textWithCurrency(name, before))];
    return [form.label(name), [`${now[0] || '–'} (before: ${then[0] || '–'})`, `${apart(now[1])} (سابقاً: ${apart(then[1])})`]];
  });
}

/** The other purposes and facts: the first purpose has a place of its own. */
function restOf(form: SentForm): Line[] {
  const names = new Set([...form.filled('purpose').slice(1), ...form.filled('also')]);
  return [...names].map((name) => [form.label(name), inBoth(form.textWithCurrency(name))]);
}

const schedule: Record<string, Pair> = {
  EXEC_FREQ: ['Repeat', 'التكرار كل'],
  SI_NO_PAY: ['Number of payments', 'عدد الدفعات'],
  SI_LAST_PAY_DATE: ['Last payment', 'الدفعة الأخيرة'],
};
/** The portal's own windows can repeat payments whose form at the bank can't: the approver must see that it isn't a single payment. */
function repeated({ functionCode, data }: Transaction, form: SentForm): Line[] {
  const told = form.filled('also');
  const untold = Object.entries(schedule).filter(([name]) => functionCode === 'RECUR' && data[name] && !told.includes(name));
  return untold.map(([name, label]) => [label, inBoth(name === 'SI_LAST_PAY_DATE' ? dayInWords(String(data[name])) : form.text(name))]);
}

function charges(transaction: Transaction, form: SentForm): Line[] {
  const cents = chargesOfTransfer(transaction).reduce((sum, [, each]) => sum + each, 0);
  const bearer = form.account('CHARGE_ACC_NUMBER');
  const other = bearer && bearer !== form.account(form.filled('from')[0]);
  return [
    ...(cents ? [[['Charges', 'الرسوم'], inBoth(forReaders(amountWithCurrency(amountText(cents, 'EUR'), 'EUR')))] as const] : []),
    // Other banks may charge this account later, such as the payee's.
    ...(other ? [[['Account for charges', 'حساب الرسوم'], inBoth(form.text('CHARGE_ACC_NUMBER'))] as const] : []),
  ];
}

/** The bank through which this payment passes, or every payment to this beneficiary, if a user has chosen one. */
const through = (form: SentForm): Line[] => {
  const told = form.filledIn(between).map((name) => inBoth(form.text(name)));
  const joined = (language: 0 | 1) => told.map((each) => each[language]).join(', ');
  return told.length
    ? [
        [
          ['Through another bank', 'عبر بنك آخر'],
          [joined(0), joined(1)],
        ],
      ]
    : [];
};

/** The accounts, for a payment to several people. The first line names these people, each with the amount. */
const accountsOfSeveral = ({ data: { BENE_BATCH: payees } }: Transaction): Line[] =>
  Array.isArray(payees) ? (payees as Fields[]).map(({ ACCOUNT_NAME, ACCOUNT_NO }) => [inBoth(ACCOUNT_NAME), inBoth(ACCOUNT_NO)]) : [];

/** Says that the payee is registered with it, and can then be chosen for any payment. */
const registered = (transaction: Transaction): Line[] =>
  keepsBiller(transaction)
    ? [[undefined, ['Becomes a registered biller', 'يصبح مفوتراً مسجلاً']]]
    : payeeToKeep(transaction)
      ? [[undefined, ['Becomes a registered beneficiary', 'يصبح مستفيداً مسجلاً']]]
      : [];

const textOf = (lines: Line[]): Words => {
  const textIn = (language: 0 | 1) => {
    const texts = lines.map(([label, value]) => `${label ? `${label[language]}: ` : ''}${language ? apart(value[1]) : value[0]}`);
    // Some forms hold the same value twice: as it is registered, and as it is paid.
    const all = [...new Set(texts)].join(' · ');
    // If a number or a Latin name comes first, pages would otherwise set the whole text from left to right.
    return language && all ? `\u200F${all}` : all;
  };
  return words(textIn(0), textIn(1));
};

/** The changed values, and everything else that the approver needs. A choice may have no label: what was chosen says enough. */
export function moreAbout(ledger: Ledger, transaction: Transaction, form: SentForm): { changes?: Words; more: Words } {
  const { data } = transaction;
  const about = abouts.get(form.id);
  const before = about?.before?.(ledger, data);
  const changes = before && changesIn(form, data, before);
  const note = about?.note?.(data);
  const more = textOf([
    ...accountsOfSeveral(transaction),
    ...(changes ?? [...restOf(form), ...repeated(transaction, form), ...through(form)]),
    ...charges(transaction, form),
    ...registered(transaction),
    ...(note ? [[undefined, note] as const] : []),
  ]);
  return { changes: changes?.length ? textOf(changes) : undefined, more };
}
