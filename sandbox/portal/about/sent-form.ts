import { accountName } from '../account-label';
import { findAccount } from '../booking';
import type { Account } from '../data/accounts';
import { itemsIn } from '../invoices/spellings';
import type { Ledger } from '../ledger';
import { amountWithCurrency, defaultCurrency } from '../money';
import { isCardPayee } from '../payments/library';
import { codeNameIn, nameIn } from '../product-names';
import { dateOrder, dayInWords } from '../dates';
import { forReaders } from '../reader';
import { findSubmission, forms, madeWith, recordFor } from '../registry';
import { itemsOf, type FormItem } from '../share';
import { bundleText } from '../texts';
import type { Fields, Transaction } from '../transactions';
import { Words, words, type Pair } from '../words';
import { fieldsAbout, type Part } from './fields';

const usualCurrency: Record<string, string> = {
  INPUT_DEBIT_AMOUNT: 'INPUT_DEBIT_CURRENCY',
  INPUT_CREDIT_AMOUNT: 'INPUT_CREDIT_AMOUNT_CURR',
};

/** Numbers that forms hold in text fields: interest, the units and the share of a fund, the most that a bill may take. */
const numbersInText = new Set(['RATE', 'INVST_UNITS_TXT', 'REDEEM_UNITS_TXT', 'REDEEM_PERCENTAGE_TXT', 'AMT_CAP']);

/** The approver of a card's payment needs to recognise the card, not to know its number. */
const withoutCardNumber = (text: string): string =>
  text.replace(/^\d{9,15}(\d{4})(?:-(.+))?$/, (_, end, name = '') => `${name} •••• ${end}`.trim());

/** Names one payee with their amount, for payments to several people and for several cheques. */
const payeeText = ({ ACCOUNT_NAME, PAYEE, TRAN_AMT, AMOUNT }: Fields): string =>
  `${ACCOUNT_NAME ?? PAYEE} ${forReaders(TRAN_AMT ?? AMOUNT)}`;
/** An amount that an invoice takes off, if any: an item's discount, an adjustment. */
const lessText = (amount: unknown): string => (Number(amount) ? ` − ${forReaders(amount)}` : '');
const rowText = (row: Fields): string => {
  if ('ADJ_AMT' in row) return `${row.ADJ_NATURE ?? ''}${lessText(row.ADJ_AMT)}`.trim();
  const [{ ITEM_DESCRIPTION, QUANTITY, UNIT_PRICE }] = itemsIn([row]);
  return ITEM_DESCRIPTION
    ? `${ITEM_DESCRIPTION} ${forReaders(QUANTITY)} × ${forReaders(UNIT_PRICE)}${lessText(row.DISC_AMTT)}`
    : payeeText(row);
};
const rowsText = (rows: Fields[]): string => rows.map(rowText).join(', ');
/** The rows that the other list doesn't have, or has less often. */
export function rowsOnlyIn(rows: readonly Fields[], others: readonly Fields[]): Fields[] {
  const left = others.map(rowText);
  return rows.filter((row) => {
    const index = left.indexOf(rowText(row));
    if (index >= 0) left.splice(index, 1);
    return index < 0;
  });
}

function formOf({ product: PRODUCT, subProduct: SUBPROD, functionCode: FUNCTION, formId, data }: Transaction): string {
  return formId ?? findSubmission(madeWith({ PRODUCT, SUBPROD, FUNCTION }, data), 'SAVE_TXN')?.container.FORM_ID ?? '';
}

/** What a form has sent to the bank, in its reader's language. */
export class SentForm {
  readonly id: string;
  private readonly items: Map<string, FormItem>;
  private readonly bundle: string;

  constructor(
    private readonly ledger: Ledger,
    private readonly transaction: Transaction,
  ) {
    this.id = formOf(transaction);
    const { children = [], bundleKey = '' } = recordFor(forms, this.id, transaction.gcif) ?? {};
    this.items = new Map(itemsOf(children).map((item) => [item.itemId, item]));
    this.bundle = bundleKey;
  }

  /** The fields for this fact that aren't empty. */
  filled(part: Part): string[] {
    return fieldsAbout(this.id, part).filter((name) => this.transaction.data[name]);
  }

  label(name: string): Pair | undefined {
    const label = bundleText(this.bundle, `LBL_${name}`);
    return label[0] === `LBL_${name}` ? undefined : label;
  }

  /** Some forms keep an account's number and name together. */
  private find(value: unknown): Account | undefined {
    const { ledger, transaction } = this;
    return findAccount(ledger, transaction.gcif, value) ?? findAccount(ledger, transaction.gcif, /^(\d{12})-/.exec(String(value))?.[1]);
  }
  account(name = ''): Account | undefined {
    return this.find(this.transaction.data[name]);
  }

  /** The fields in these sections, but not the one that only helped to find a bank. */
  namesIn(sections: string[]): string[] {
    return itemsOf(sections.flatMap((id) => this.items.get(id)?.children ?? []))
      .filter(({ itemId, itemType }) => !['PANEL', 'BUTTON'].includes(itemType) && itemId !== 'SELECT_INTER_BANK')
      .map(({ itemId }) => itemId);
  }
  filledIn(sections: string[]): string[] {
    return this.namesIn(sections).filter((name) => this.transaction.data[name]);
  }

  /** Fields that name no other currency show the bank's own. */
  currency(name = ''): unknown {
    const { data } = this.transaction;
    const { itemType, linkedCurrComp } = (this.items.get(name) ?? {}) as Partial<FormItem>;
    const own = itemType === 'AMOUNT' && !linkedCurrComp ? defaultCurrency : undefined;
    return data[String(linkedCurrComp)] || data[usualCurrency[name]] || own;
  }

  private day(name: string, value: unknown): Words | undefined {
    const isDay = this.items.get(name)?.itemType.endsWith('DATE') && dateOrder(String(value));
    return isDay ? dayInWords(String(value)) : undefined;
  }

  /** An amount says nothing without its currency. */
  textWithCurrency(name: string, data = this.transaction.data): Words | string {
    if (Array.isArray(data[name])) return rowsText(data[name] as Fields[]);
    const currency = data[name] && this.items.get(name)?.itemType.endsWith('AMOUNT') && this.currency(name);
    if (currency) return forReaders(amountWithCurrency(String(data[name]), String(currency)));
    if (data[name] && this.isNumber(name)) return forReaders(data[name]);
    return this.day(name, data[name]) ?? this.text(name, data);
  }

  private isNumber(name: string): boolean {
    return numbersInText.has(name) || this.items.get(name)?.itemType === 'RATE';
  }

  /** What a field says, or what it said in earlier `data`. */
  text(name = '', data = this.transaction.data): Words | string {
    const held = data[name];
    if (held instanceof Words) return held;
    const value = Array.isArray(held) ? rowsText(held as Fields[]) : String(held ?? '');
    return (
      this.marked(name, value) ??
      this.accountName(value) ??
      this.chosen(name, value) ??
      this.knownName(name, value) ??
      (this.isCard(name) ? withoutCardNumber(value) : value)
    );
  }

  /** A payee's account or a reference can be as long as a card's number, but they are read whole. */
  private isCard(name: string): boolean {
    const isOfCard = /card/i.test(this.id) || isCardPayee(this.transaction);
    return /card/i.test(name) || (isOfCard && fieldsAbout(this.id, 'account').includes(name));
  }

  /** The text of the chosen box or radio in a group. */
  private marked(name: string, value: string): Words | undefined {
    const { itemType, rawKeys, rawValues } = (this.items.get(name) ?? {}) as {
      itemType?: string;
      rawKeys?: string[];
      rawValues?: string[];
    };
    if (!itemType?.endsWith('_GROUP')) return undefined;
    return words(...bundleText(this.bundle, `LBL_${rawKeys?.[rawValues?.indexOf(value) ?? -1] ?? value}`));
  }

  private accountName(value: string): Words | undefined {
    const account = value && this.find(value);
    return account ? accountName(account) : undefined;
  }

  /** Some lists come later, with the answers to what the form asks: a hidden field beside them then has the names. */
  private chosen(name: string, value: string): Words | undefined {
    const item = this.items.get(name);
    if (!item || !['COMBO', 'HIDDEN'].includes(item.itemType)) return undefined;
    return (item.addData as { rawKey: string; rawValue: Words }[] | undefined)?.find(({ rawKey }) => rawKey === value)?.rawValue;
  }

  private knownName(name: string, value: string): Words | undefined {
    const { gcif } = this.transaction;
    const own = this.ledger.accounts.find(({ gcif: owner, name }) => owner === gcif && [name.english, name.arabic].includes(value));
    return own?.name ?? nameIn(name, value) ?? codeNameIn(name, value);
  }
}
