import { accountLabel } from './account-label';
import { findAccount } from './booking';
import type { Ledger } from './ledger';
import { codeNameIn, nameIn } from './product-names';
import { abouts, findSubmission, forms, madeWith, rows } from './registry';
import type { About, Call, FormDefinition, FormItem } from './share';
import { bundleText } from './texts';
import { amountText, amountWithCurrency, defaultCurrency } from './money';
import { chargesOfTransfer } from './payments/charges';
import type { Fields, Transaction } from './transactions';
import { localised, words, Words, type Pair } from './words';

type Named = Exclude<keyof About, 'name' | 'before'>;
type Part = Exclude<Named, 'also'>;

const itemsOf = (children: FormItem[]): FormItem[] => children.flatMap((item) => [item, ...itemsOf(item.children ?? [])]);

/** What payment forms call these things, as a rule. */
const usual: Required<Omit<About, 'name' | 'before'>> = {
  to: ['BENE_ACC_NAME', 'BENE_AC_NAME', 'BENE_ACC_NO'],
  account: ['BENE_AC_NO', 'BENE_ACC_NO'],
  bank: ['BENE_BANK_NAME', 'BENE_BANK'],
  provider: [],
  bic: ['BRNCH_ADC_SORT_CODE', 'IFSC_CODE', 'BENE_BANK_BIC', 'SWIFT_CODE', 'BENE_IDN_CODE_ADH'],
  from: ['INPUT_DEBIT_ORG_ACC_NO', 'DEBIT_ACC_NUM', 'INPUT_DEBIT_ACC_NO'],
  on: ['SI_FIRST_PAY_DATE', 'INPUT_VALUE_DATE'],
  amount: 'INPUT_DEBIT_AMOUNT',
  credit: 'INPUT_CREDIT_AMOUNT',
  purpose: ['payRef', 'PURPOSE'],
  also: ['EXEC_FREQ', 'FREQ_UNIT', 'SI_NO_PAY', 'SI_LAST_PAY_DATE'],
};
const usualCurrency: Record<string, string> = {
  INPUT_DEBIT_AMOUNT: 'INPUT_DEBIT_CURRENCY',
  INPUT_CREDIT_AMOUNT: 'INPUT_CREDIT_AMOUNT_CURR',
};

/** The form's fields that tell this, the one that counts most first. */
export const fieldsAbout = (formId: string, part: Named): string[] => {
  const names = [abouts.get(formId)?.[part] ?? usual[part]].flat() as string[];
  const form = forms.get(formId);
  return form && part === 'also' ? names.filter((name) => itemsOf(form.children).some(({ itemId }) => itemId === name)) : names;
};

/** Whoever approves the payment of a card needs to recognise it, not to know its number. */
const withoutCardNumber = (text: string): string =>
  text.replace(/^\d{9,15}(\d{4})(?:-(.+))?$/, (_, end, name = '') => `${name} •••• ${end}`.trim());

/** A payment to several people names each, with what they get. */
const payeesText = (payees: Fields[]): string => payees.map(({ ACCOUNT_NAME, TRAN_AMT }) => `${ACCOUNT_NAME} ${TRAN_AMT}`).join(', ');

/** What a field of the transaction says to people. */
function textOf(ledger: Ledger, { gcif, data }: Transaction, name = '', item?: FormItem, bundle = ''): Words | string {
  if (data[name] instanceof Words) return data[name];
  const value = Array.isArray(data[name]) ? payeesText(data[name] as Fields[]) : String(data[name] ?? '');
  if (item?.itemType.endsWith('_GROUP')) {
    const { rawKeys, rawValues } = item as { rawKeys?: string[]; rawValues?: string[] };
    return words(...bundleText(bundle, `LBL_${rawKeys?.[rawValues?.indexOf(value) ?? -1] ?? value}`));
  }
  // Some lists come later, with the answers to what the form asks: a hidden field beside them then has the names.
  const choices = (item && ['COMBO', 'HIDDEN'].includes(item.itemType) && (item.addData as { rawKey: string; rawValue: Words }[])) || [];
  const account = value && findAccount(ledger, gcif, value);
  // Each reads the name of an account in their own language, whoever made the transaction.
  if (account) return words(accountLabel(account), accountLabel(account, 'arabic'));
  const own = ledger.accounts.find((each) => each.gcif === gcif && each.name.english === value);
  const chosen = choices.find(({ rawKey }) => rawKey === value)?.rawValue;
  return chosen ?? own?.name ?? nameIn(name, value) ?? codeNameIn(name, value) ?? withoutCardNumber(value);
}

const inBoth = (text: Words | string): Pair => (text instanceof Words ? [text.english, text.arabic] : [text, text]);

/** What came with it, for forms that list it. */
const documentsIn = (data: Fields): Fields[] =>
  Object.values(data)
    .flatMap((value) => (Array.isArray(value) ? (value as (Fields | null)[]) : []))
    .flatMap((file) =>
      file?.enryptedFileName
        ? [{ FILE_NAME: file.filename, FILE_DESC: data.CRD_ATTACHMENTS_DETAILS ?? '', ENCRYPT_FILENM: file.enryptedFileName }]
        : [],
    );

/** What everybody reads of a transaction, under the same names for every form. */
function aboutOf(ledger: Ledger, transaction: Transaction): Fields {
  const { product: PRODUCT, subProduct: SUBPROD, functionCode: FUNCTION, data } = transaction;
  const FORM_ID = transaction.formId ?? findSubmission(madeWith({ PRODUCT, SUBPROD, FUNCTION }, data), 'SAVE_TXN')?.container.FORM_ID ?? '';
  const { children = [], bundleKey } = forms.get(FORM_ID) ?? {};
  const items = new Map(itemsOf(children).map((item) => [item.itemId, item]));

  const filled = (part: Part) => fieldsAbout(FORM_ID, part).find((name) => data[name]);
  const say = (name?: string) => textOf(ledger, transaction, name, items.get(name ?? ''), bundleKey);
  /** Fields that name no other currency show the bank's own. */
  const currencyOf = (name = '') =>
    data[String(items.get(name)?.linkedCurrComp)] ??
    data[usualCurrency[name]] ??
    (items.get(name)?.itemType === 'AMOUNT' && !items.get(name)?.linkedCurrComp ? defaultCurrency : undefined);
  /** An amount says nothing without its currency. */
  const sayFully = (name: string) =>
    items.get(name)?.itemType.endsWith('AMOUNT') && currencyOf(name)
      ? amountWithCurrency(String(data[name]), String(currencyOf(name)))
      : say(name);
  const payer = findAccount(ledger, transaction.gcif, data[filled('from') ?? '']);
  const [to, account, amount, credit] = (['to', 'account', 'amount', 'credit'] as const).map(filled);
  const [purpose, ...purposes] = fieldsAbout(FORM_ID, 'purpose').filter((name) => data[name]);
  const before = abouts.get(FORM_ID)?.before?.(ledger, data);
  const sayChange = (name: string): Pair => {
    const [now, then] = [data, before].map((values = {}) =>
      inBoth(textOf(ledger, { ...transaction, data: values }, name, items.get(name), bundleKey)),
    );
    return [`${now[0] || '–'} (before: ${then[0] || '–'})`, `${now[1] || '–'} (سابقاً: ${then[1] || '–'})`];
  };
  const changed = (['to', 'account', 'bank', 'also'] as const)
    .flatMap((part) => fieldsAbout(FORM_ID, part))
    .filter((name) => String(data[name] ?? '') !== String(before?.[name] ?? ''));
  const told = before ? changed : [...purposes, ...fieldsAbout(FORM_ID, 'also').filter((name) => data[name] && !purposes.includes(name))];
  const charges = chargesOfTransfer(transaction).reduce((sum, [, cents]) => sum + cents, 0);
  const also: (readonly [label: Pair, value: Pair, name: string])[] = [
    ...[...new Set(told)].map(
      (name) => [bundleText(bundleKey ?? '', `LBL_${name}`), before ? sayChange(name) : inBoth(sayFully(name)), name] as const,
    ),
    ...(charges ? [[['Charges', 'الرسوم'], inBoth(amountWithCurrency(amountText(charges, 'EUR'), 'EUR')), ''] as const] : []),
  ];
  // A choice may have no label: what was chosen says enough.
  const alsoIn = (language: 0 | 1) =>
    also.map(([label, value, name]) => `${label[0] === `LBL_${name}` ? '' : `${label[language]}: `}${value[language]}`).join(' · ');
  const fileDetail = documentsIn(data);
  return {
    // Also over what a form had sent along of an earlier one.
    fileDetail: fileDetail.length ? fileDetail : undefined,
    TXN_TO: say(to),
    TXN_TO_ACC: account === to ? '' : say(account),
    TXN_TO_BANK: say(filled('bank')),
    TXN_PROVIDER: say(filled('provider')),
    TXN_TO_BIC: say(filled('bic')),
    TXN_FROM: say(filled('from')),
    TXN_FROM_NAME: payer?.name ?? say(filled('from')),
    TXN_DATE: data[filled('on') ?? ''] ?? '',
    TXN_PURPOSE: say(purpose),
    TXN_MORE: words(alsoIn(0), alsoIn(1)),
    TXN_AMOUNT: data[amount ?? ''] ?? '',
    TXN_CCY: currencyOf(amount) ?? '',
    TXN_CREDIT_AMOUNT: data[credit ?? ''] ?? '',
    TXN_CREDIT_CCY: currencyOf(credit) ?? '',
  };
}

/** Run before each request, so that whoever makes or changes a transaction need not think of it. */
export function describeTransactions(ledger: Ledger): void {
  for (const transaction of ledger.transactions) transaction.about ??= aboutOf(ledger, transaction);
}

/** A form may send the bare number of what was looked up. The bank knows it by the text that the list showed, and so will the user. */
export function asListed({ children }: FormDefinition, data: Fields, call: Call): Fields {
  const named = itemsOf(children).flatMap(({ itemId, itemType, widgetId, dsKeyColumnId }) => {
    if (itemType !== 'EDITABLE_LOOKUP' || !data[itemId]) return [];
    const listed = localised(rows.get(String(widgetId))?.(call) ?? [], call.user.language) as Fields[];
    const texts = listed.flatMap((row) => [row[itemId], row[String(dsKeyColumnId)]]);
    const found = texts.find((text) => String(text).startsWith(`${data[itemId]}-`));
    return found ? [[itemId, found]] : [];
  });
  return { ...data, ...Object.fromEntries(named) };
}
