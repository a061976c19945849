// Pays invoices, or settles them with money that has come in already. Three forms share the rules for what is paid and for what leaves the account.
import { binding } from '../../framework/core/binding';
import { entriesOf } from '../../framework/core/lists';
import { chosenAccount } from '../shell/account';
import { ifAnswered } from '../shell/answers';
import { ask } from '../shell/ask';
import { fillList, offer } from '../shell/choices';
import { get, isOn } from '../shell/fields';
import { change, defineForm, join, lookup, type Fill, type Patch, type Row, type Rule, type Rules, type Step } from '../shell/form';
import { drawRows } from '../shell/rows';
import { opened, savedTransaction } from '../shell/saved';
import { clear, send } from '../shell/steps';
import { findBank, payersBank } from '../payments/banks';
import { formatAmt } from '../payments/core/amounts/texts';
import { payInvoice, payPresented, settleInvoice } from '.';
import { count, currencyOf, draw, isPaying, isReadable, payItems, price, pricedInvoices, untype, type Paid } from './amounts';
import { isRead, rowsIn } from './items';
import { refuse, say } from './say';
import { inCurrency, isMore, less, plus, type Exact } from './sums';
import type { TransactionForm } from '../shell/transactions';
import { whileSo } from '../shell/shown';
import type { FormManager } from '../../framework/forms/manager';

// ---- ways to settle: each kind of payment that has come in has its own lookup, and fields that it fills

interface Way {
  kind: string;
  panel: string;
  lookup: string;
  reference: string;
  fill: Fill;
  used: string;
}
const way = (kind: string, panel: string, field: string, reference: string, fill: Fill, used = 'AMT_UTIL'): Way => ({
  kind,
  panel,
  lookup: field,
  reference,
  fill,
  used,
});
const ways: readonly Way[] = [
  way(
    'X',
    'PAYMENT_MODE_CHEQUE_PI',
    'PAY_REF_CHQ_LKUP',
    'PI_PAY_REF_CHQ',
    {
      CHQ_NO: 'PI_CHQ_NO',
      CHQ_DATE: 'PI_CHQ_DT',
      CHQ_AMT: 'PI_CHQ_AMT',
      CHQ_CCY: 'PI_CHQ_CCY',
      CHQ_DEPOSIT_SLIP_NO: 'PI_DEP_SLIP_NO',
      CHQ_AMT_UTIL: 'PI_CHQ_AMT_UTIL',
    },
    'PI_CHQ_AMT_UTIL',
  ),
  way('C', 'PAYMENT_MODE_CASH_PI', 'PAY_REF_CASH_LKUP', 'PI_PAY_REF_CASH', {
    DEP_SLIP_NO: 'PI_DEP_SLIP_NO',
    CASH_PAYMENT_DATE: 'PI_TRANS_DT',
    DEPOSIT_AMT: 'PI_AMOUNT',
    DEPOSIT_AMT_CCY: 'PI_CCY',
    UTIL_AMT: 'AMT_UTIL',
  }),
  way('N', 'PAYMENT_MODE_CREDIT_PI', 'PAY_REF_CREDIT_LKUP', 'PI_PAY_REF_CREDIT', {
    CREDIT_NOTE_REF_NO: 'PI_CREDIT_NOTE_REF',
    CREDIT_NOTE_DATE: 'PI_CREDIT_NOTE_DT',
    CREDIT_NOTE_AMT: 'PI_CREDIT_NOTE_AMT',
    CREDIT_NOTE_CCY: 'PI_CREDIT_NOTE_CCY',
    CREDIT_AMT_UTIL: 'AMT_UTIL',
  }),
  way('E', 'PAYMENT_MODE_EXTBANK_PI', 'PAY_REF_EFT_LKUP', 'PI_PAY_REF_EFT', {
    EFT_NOTE_REF_NO: 'PI_EFT_REF_NO',
    EFT_NOTE_DATE: 'PI_EFT_TRANS_DT',
    EFT_NOTE_AMT: 'PI_EFT_AMT',
    EFT_NOTE_CCY: 'PI_EFT_CCY',
    EFT_AMT_UTIL: 'AMT_UTIL',
  }),
  way('T', 'PAYMENT_MODE_ECS_PI', 'PAY_REF_ECS_LKUP', 'PI_PAY_REF_ACS', {
    ECS_NOTE_REF_NO: 'PI_ACS_UMR',
    ECS_NOTE_DATE: 'PI_ACS_TRANS_DT',
    ECS_NOTE_AMT: 'PI_ACS_AMT',
    ECS_NOTE_CCY: 'PI_ACS_CCY',
    ECS_AMT_UTIL: 'AMT_UTIL',
  }),
  way('O', 'PAYMENT_MODE_OTHERS_PI', 'PAY_REF_OTHER_LKUP', 'PI_PAY_REF_CHQ', {}),
];
/** The fields that a chosen payment has filled: they go when another kind is chosen. */
const records = [...ways.flatMap(({ lookup: field, fill }) => [field, ...Object.keys(fill)]), 'PAY_REF_NO', 'PAYMENT_REF_NO', 'AMT_UTIL'];

const findRecord = ({ kind, lookup: field, reference, fill, used }: Way): Rules =>
  lookup(field, {
    params(fm) {
      if (!get(fm, 'PAYMENT_DATE') && kind !== 'T') return (change(fm, { mark: { PAYMENT_DATE: say('PLS_SEL_PAY_DATE') } }), false);
      return {
        PAYMENT_DATE: get(fm, 'PAYMENT_DATE'),
        PAYMENT_D_CCY: currencyOf(fm),
        PAY_TYPE: kind,
        RELATIONSHIP_ID: get(fm, 'PROGRAM_NAME'),
        SUPPLIER_ID: get(fm, 'SUPPLIER_CODE'),
        BUYER_ID: get(fm, 'BUYER_CODE'),
        PRODUCT_NAME: 'CUSER',
        INPUT_SUB_PRODUCT: 'CUSER',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        BUYER_INTERNAL_CIF: get(fm, 'BUYER_INTERNAL_CIF'),
        SELLER_INTERNAL_CIF: get(fm, 'SELLER_INTERNAL_CIF'),
        ...(kind === 'T' && { ENTITY_CODE: get(fm, 'ENTITY_CODE'), COLL_OR_PAY: get(fm, 'COLL_OR_PAY') }),
      };
    },
    // The bank finds a payment of any kind by the reference in its row's column for cheques.
    fill: {
      [field]: reference,
      PAY_REF_NO: reference,
      PAYMENT_REF_NO: (row) => row.PI_PAY_REF_CHQ || row[reference],
      AMT_UTIL: used,
      ...fill,
    },
  });

/** A cheque or a credit note settles no more than is left of it. The bank would refuse more only after the user has signed. */
const isCovered: Step = (fm) => {
  const { fill = {} } = (isOffline(fm) && ways.find(({ kind }) => kind === get(fm, 'PAYMENT_MODE'))) || {};
  const whole = get(fm, Object.keys(fill).find((id) => id.endsWith('_AMT')) ?? '');
  return whole && isMore(get(fm, 'PAY_AMT_INV'), less(whole, get(fm, 'AMT_UTIL'))) ? refuse(say('LBL_NOT_COVERED')) : undefined;
};

const isOffline = (fm: FormManager): boolean => get(fm, 'PAY_MODE') === 'Offline';
/** Each bank has its own name for this way. */
const isOnline = (fm: FormManager): boolean => Boolean(get(fm, 'PAY_MODE')) && !isOffline(fm);
const isByAccount = (fm: FormManager): boolean => isOnline(fm) && ['AC', 'Account Transfer'].includes(get(fm, 'PAYON_MODE'));
const isByMandate = (fm: FormManager): boolean => isOnline(fm) && Boolean(get(fm, 'PAYON_MODE')) && !isByAccount(fm);

// ---- one invoice, by either side

/** What the invoice's row says of how it is to be paid. */
const agreed = (fm: FormManager): Row => ([opened(fm)].flat() as Row[])[0] ?? {};

/** Some banks keep the way of a payment, and the currency that leaves the account, only under names of their own. */
const takeKept: Rule = (fm) => {
  if (!isOnline(fm) || get(fm, 'PAYON_MODE')) return;
  const [PAYON_MODE, PAYMENT_D_CCY] = [get(fm, 'PAYMNT_MODE'), get(fm, 'PAYMENT_D_CCY') || get(fm, 'PAYMENT_AMT_PAY_CCY')];
  if (PAYON_MODE) change(fm, { set: { PAYON_MODE, PAYMENT_D_CCY } });
};

const nameAccounts = (fm: FormManager, rows: Row[]): void =>
  fillList(
    fm,
    'SEL_DEBIT_ACC_NO',
    rows.map(({ r8 }) => r8),
    rows.map(({ NAME, r8 }) => [NAME, r8].filter(Boolean).join(' - ')),
  );

const accountFields = ['SEL_DEBIT_ACC_NO', 'DEBIT_ACC_NAME', 'DEBIT_ACC_TYPE', 'DEBIT_ACC_BRANCH', 'DEBIT_ACC_CCY'];
const mandateFields = ['DEBIT_IMR', 'DEBIT_UMR', 'DEBIT_CMR'];

function settles(order: TransactionForm, label?: string): Paid {
  const paid: Paid = {
    order,
    field: 'INV_DTLS_GRID_PI',
    panel: 'INV_DTLS_GRID_PI',
    label,
    debit: (fm) => (isByAccount(fm) ? get(fm, 'PAYMENT_D_CCY') : ''),
  };
  const { codes, form: formId, container } = order;

  const accounts = new WeakMap<FormManager, Row[]>();
  const offerAccounts = async (fm: FormManager): Promise<void> => {
    const PAYMENT_CCY = get(fm, 'PAYMENT_D_CCY');
    const { DETAIL } = await ask<{ DETAIL?: { DETAIL?: Row | Row[] } }>(codes, 'GET_PAYINV_ACC_VALUE', {
      BUYER_CODE: get(fm, 'BUYER_CODE'),
      ENTITY_CODE: get(fm, 'ENTITY_CODE'),
      PAYMENT_CCY,
    });
    if (get(fm, 'PAYMENT_D_CCY') !== PAYMENT_CCY) return;
    const offered = entriesOf(DETAIL?.DETAIL);
    accounts.set(fm, offered);
    nameAccounts(fm, offered);
    const { SETLMT_MODE, ACC_NO } = agreed(fm);
    const isOffered = SETLMT_MODE && offered.some(({ r8 }) => r8 === ACC_NO);
    if (isOffered && !get(fm, 'SEL_DEBIT_ACC_NO')) change(fm, { choose: { SEL_DEBIT_ACC_NO: ACC_NO } });
  };
  const takeCurrency = async (fm: FormManager, { ISO_ALPHA_CURRENCY_CODE: currency }: Row): Promise<void> => {
    const isOther = currency !== get(fm, 'PAYMENT_D_CCY');
    change(fm, { set: { PAYMENT_CCY_LKUP: currency, PAYMENT_D_CCY: currency }, ...(isOther && { reset: accountFields }) });
    if (isOther) await offerAccounts(fm);
    await count(paid, fm);
  };
  const takeAccount: Rule = (fm, chosen) => {
    const { NAME = '', TYPE = '', BRANCH = '', CCY = '' } = accounts.get(fm)?.find(({ r8 }) => r8 === chosen) ?? {};
    change(fm, { set: { DEBIT_ACC_NAME: NAME, DEBIT_ACC_TYPE: TYPE, DEBIT_ACC_BRANCH: BRANCH, DEBIT_ACC_CCY: CCY } });
  };
  /** Empties the fields of the ways to pay that aren't chosen. */
  const switchMode: Rule = (fm) => {
    const gone = [
      ...(isByAccount(fm) ? [] : ['PAYMENT_D_CCY', ...accountFields]),
      ...(isByMandate(fm) ? [] : mandateFields),
      ...(isOffline(fm) ? [] : ['PAYMENT_MODE']),
      ...(isOnline(fm) ? [] : ['PAYON_MODE']),
      ...records,
    ];
    change(fm, { reset: gone.filter((field) => get(fm, field)) });
    if (isByAccount(fm) && !get(fm, 'PAYMENT_D_CCY')) return takeCurrency(fm, { ISO_ALPHA_CURRENCY_CODE: currencyOf(fm) });
    return count(paid, fm);
  };

  const load = async (fm: FormManager): Promise<void> => {
    const { DETAIL } = await ask<{ DETAIL: { MODES: Row[]; PAYMNT_MODE: Row[]; CURRENT_BUSINESS_DATE: string } }>(codes, 'GET_PAYINV_INIT');
    const isKind = ({ r7 }: Row): boolean => ways.some(({ kind }) => kind === r7);
    offer(fm, 'PAY_MODE', DETAIL.MODES, 'r7', 'r8');
    const online = entriesOf(DETAIL.PAYMNT_MODE).filter((row) => !isKind(row));
    offer(fm, 'PAYON_MODE', online, 'r7', 'r8');
    offer(fm, 'PAYMENT_MODE', entriesOf(DETAIL.PAYMNT_MODE).filter(isKind), 'r7', 'r8');
    if (isRead(fm)) return nameAccounts(fm, [{ r8: get(fm, 'SEL_DEBIT_ACC_NO'), NAME: get(fm, 'DEBIT_ACC_NAME') }]);
    const { SETLMT_MODE, SETLMT_AMT = '' } = agreed(fm);
    // Older payments, too, may name it by its text.
    const named = get(fm, 'PAYON_MODE') || SETLMT_MODE;
    const way = named && online.find(({ r7, r8 }) => [r7, r8].includes(named));
    // If only the way of an existing payment changes, its amount stays.
    if (get(fm, 'INPUT_FUNCTION_CODE') === 'AIPMOD') for (const row of rowsIn(fm, paid.field)) row.PAYMENT_AMT_INV ||= SETLMT_AMT;
    change(fm, {
      least: { PAYMENT_DATE: DETAIL.CURRENT_BUSINESS_DATE },
      set: { PAYMENT_DATE: get(fm, 'PAYMENT_DATE') || DETAIL.CURRENT_BUSINESS_DATE, ...(way && { PAYON_MODE: way.r7 }) },
    });
    if (get(fm, 'PAYMENT_D_CCY')) await offerAccounts(fm);
    await price(paid)(fm);
  };
  defineForm({
    formId,
    shown: {
      PAYMENT_MODE_ONLINE: isOnline,
      PAYMENT_MODE: isOffline,
      PAYMENT_MODE_ACCTRANS_PI: isByAccount,
      // The bank need not put a way's fields into a panel.
      ...whileSo(isByMandate, 'PAYMENT_MODE_MANDATE_PI', ...mandateFields),
      ...Object.assign(
        {},
        ...ways.map(({ panel, lookup: field, kind }) => whileSo((fm) => isOffline(fm) && get(fm, 'PAYMENT_MODE') === kind, panel, field)),
      ),
    },
    on: join(savedTransaction, pricedInvoices(paid), ...ways.map(findRecord), {
      vyrpostmodelload: { form: takeKept },
      vyrafterinitialized: { form: load },
      vyrafterselect: { PAYMENT_CCY_LKUP: takeCurrency },
      vyrchange: { PAY_MODE: switchMode, PAYON_MODE: switchMode, PAYMENT_MODE: { reset: records }, SEL_DEBIT_ACC_NO: takeAccount },
    }),
    buttons: {
      [container]: {
        SUBMIT: [isPaying(paid), isCovered, send],
        SAVE_AS_DRAFT: [isReadable(paid), send],
        CLEAR: [clear({ reset: ['PAYMENT_D_CCY', ...accountFields], set: { CLRFLG: 'Y' } }), untype(paid), load],
      },
    },
  });
  return paid;
}

// ---- several invoices of one seller

const isHere = (fm: FormManager): boolean => get(fm, 'EIP_PAYMENT_MODE') === 'AT';
const isElsewhere = (fm: FormManager): boolean => Boolean(get(fm, 'EIP_PAYMENT_MODE')) && !isHere(fm);
export const presented: Paid = {
  order: payPresented,
  field: 'EIP_INV_DTLS_RECORDS',
  panel: 'EIP_INV_DTLS_PANEL',
  isInFull: true,
  debit: (fm) => (isHere(fm) ? get(fm, 'PAYMENT_CCY_ACC') : ''),
};
const recount: Rule = (fm) => count(presented, fm);

/**
 * For a single invoice, the user may tick the items to pay. The form holds
 * their indexes: whoever returns to it, or approves it, sees the same ticks.
 */
const PAID_ITEMS = 'PAID_ITEMS';
const itemPlaces = new WeakMap<FormManager, HTMLElement>();
const itemPlace = (fm: FormManager): HTMLElement => itemPlaces.get(fm) ?? itemPlaces.set(fm, document.createElement('div')).get(fm)!;
const chooseItems = async (fm: FormManager): Promise<void> => {
  const place = itemPlace(fm);
  place.replaceChildren();
  const [invoice] = rowsIn(fm, presented.field);
  if (!isOn(fm, 'ITEMWISE_PAYMENT')) {
    change(fm, { empty: [PAID_ITEMS] });
    return void draw(presented, fm);
  }
  const { DETAIL } = await ask<{ DETAIL: { GRID_DATA: Row[] } }>(payPresented.codes, 'GET_INV_ITEMS', {
    INVOICE_REF_NUMBER: invoice.INVOICE_REF_NUMBER,
    INPUT_REFERENCE_NO: get(fm, 'INPUT_REFERENCE_NO'),
  });
  // The user has turned this off while the bank was answering, and may have typed an amount.
  if (!isOn(fm, 'ITEMWISE_PAYMENT')) return;
  const items = entriesOf(DETAIL.GRID_DATA);
  const before = get(fm, PAID_ITEMS).split(',');
  // A colleague may have paid some of them since they were chosen.
  const chosen = new Set(items.filter((row, index) => before.includes(String(index)) && (isRead(fm) || !isPaid(row))));
  const changed = (): void => {
    const indexes = items.flatMap((row, index) => (chosen.has(row) ? [index] : []));
    change(fm, { set: { [PAID_ITEMS]: indexes.join(',') } });
    void ifAnswered(payItems(presented, fm, invoice, inCurrency(plus(...[...chosen].map(costOf)), currencyOf(fm))));
  };
  if (!isRead(fm)) changed();
  place.replaceChildren(
    drawRows({
      rows: isRead(fm) ? [...chosen] : items,
      none: say('LBL_NO_ITEMS'),
      ...(!isRead(fm) && { ticks: { chosen, changed } }),
      columns: [
        { id: 'ITEM_DESCRIPTION', label: say('LBL_ITEM') },
        { id: 'QUANTITY', label: say('LBL_QUANTITY'), isNumeric: true },
        {
          id: 'TOTAL_AMOUNT',
          label: say('LBL_LINE_TOTAL'),
          isNumeric: true,
          text: (row) => formatAmt(inCurrency(costOf(row), currencyOf(fm)), currencyOf(fm)),
        },
        // Shows which items an earlier payment was for: paying them again would use up what is left for the others.
        ...(items.some(isPaid) ? [{ id: 'PAID_IND', label: say('LBL_PAID'), text: (row: Row) => (isPaid(row) ? '✓' : '') }] : []),
      ],
    }).element,
  );
};
const isPaid = ({ PAID_IND }: Row): boolean => PAID_IND === 'Y';
const costOf = ({ TOTAL_AMOUNT, TAX_AMT }: Row): Exact => plus(String(TOTAL_AMOUNT), String(TAX_AMT ?? '0'));

/** Items can be paid singly only for one invoice, and where the companies have agreed on parts. */
const isDivisible = (fm: FormManager): boolean => rowsIn(fm, presented.field).length === 1 && ['', 'PARTIAL'].includes(get(fm, 'PAY_MODE'));

const begin = async (fm: FormManager): Promise<void> => {
  if (isRead(fm)) return isOn(fm, 'ITEMWISE_PAYMENT') ? chooseItems(fm) : undefined;
  const { DETAIL, CURRENT_BUSINESS_DATE } = await ask<{ DETAIL?: { PAY_IND?: Row | Row[] }; CURRENT_BUSINESS_DATE: string }>(
    payPresented.codes,
    'GET_PAY_IND',
    { BUYER_CODE: get(fm, 'BUYER_ID'), SUPPLIER_CODE: get(fm, 'SELLER_ID') },
  );
  const level = entriesOf(DETAIL?.PAY_IND)[0]?.PAYMENT_LEVEL;
  change(fm, {
    set: { PAY_MODE: level, PAYMENT_DATE: get(fm, 'PAYMENT_DATE') || CURRENT_BUSINESS_DATE },
    least: { PAYMENT_DATE: CURRENT_BUSINESS_DATE },
  });
  if (!isDivisible(fm)) binding().showNotice?.({ messages: say('LBL_EIP_PAY_ITEMWISE') });
  await price(presented)(fm);
  if (isOn(fm, 'ITEMWISE_PAYMENT')) await chooseItems(fm);
};

const isAccountNumber: Rule = (fm, number = '') => {
  const problem = !/^\d*$/.test(number) ? 'LBL_INVALID_DATA' : number.length > 32 ? 'LBL_DATA_EXC' : '';
  change(fm, problem ? { mark: { EIP_EXT_DEBIT_ACC_NO: say(problem) } } : { unmark: ['EIP_EXT_DEBIT_ACC_NO'] });
};
const areRemarks: Rule = (fm, remarks = '') =>
  change(
    fm,
    /^[\p{L}\p{N} ]*$/u.test(remarks)
      ? { unmark: ['EIP_PAYMENT_REMARKS'] }
      : { mark: { EIP_PAYMENT_REMARKS: say('Please Enter the Valid characters') } },
  );

/** A payment from an account at another bank has a function code of its own. */
const asPaid: Step = (fm, button) => {
  change(fm, { set: { EIP_INV_CNT: String(rowsIn(fm, presented.field).length) } });
  if (isHere(fm) && !get(fm, 'EIP_SEL_DEBIT_ACC_NO')) return refuse(`${say('LBL_PLS_SELECT')} ${say('LBL_EIP_SEL_DEBIT_ACC_NO')}`);
  Object.assign(button, { functionCode: isHere(fm) ? 'CNRINVPAY' : 'CNROFFPAY' });
};

const BANK = 'EIP_DEBIT_BANK_REF_CODE';
const noBank: Patch = { empty: Object.keys(payersBank) };

defineForm({
  formId: payPresented.form,
  // For invoices that are paid together, the bank has a name of its own for what is left to pay.
  sent: { [presented.field]: (rows) => entriesOf(rows as Row[]).map((row) => ({ ...row, OUTSTANDING_AMOUNT: row.OUT_STANDING_AMT })) },
  shown: {
    EIP_SEL_DEBIT_ACC_NO: isHere,
    INPUT_DEBIT_AMOUNT: isHere,
    EIP_EXT_DEBIT_ACC_NO: isElsewhere,
    [BANK]: isElsewhere,
    EIP_BANK_LOOKUP: (fm) => isElsewhere(fm) && !isRead(fm),
    ITEMWISE_PAYMENT: isDivisible,
    EIP_GRID_INV_ITEMS: (fm) => isOn(fm, 'ITEMWISE_PAYMENT'),
  },
  on: join(
    savedTransaction,
    pricedInvoices(presented),
    chosenAccount({ shown: 'EIP_SEL_DEBIT_ACC_NO', number: 'INPUT_DEBIT_ACC_NO', currency: 'PAYMENT_CCY_ACC' }),
    {
      vyrafterinitialized: { form: begin },
      vyrexternalplugin: { EIP_GRID_INV_ITEMS: itemPlace },
      vyrafterselect: { EIP_SEL_DEBIT_ACC_NO: recount },
      vyrclearlookup: { EIP_SEL_DEBIT_ACC_NO: recount },
      vyrchange: {
        EIP_PAYMENT_MODE: [
          { reset: ['EIP_SEL_DEBIT_ACC_NO', 'INPUT_DEBIT_ACC_NO', 'PAYMENT_CCY_ACC', 'EIP_EXT_DEBIT_ACC_NO', BANK], ...noBank },
          recount,
        ],
        // A code that is typed may be another bank's than the one that was found.
        [BANK]: noBank,
        EIP_EXT_DEBIT_ACC_NO: isAccountNumber,
        EIP_PAYMENT_REMARKS: areRemarks,
        ITEMWISE_PAYMENT: chooseItems,
      },
      vyrclick: { EIP_BANK_LOOKUP: (fm) => findBank('PAYERS_IFSC', fm, { fill: { ...payersBank, [BANK]: 'DEBIT_BANK_REF_CODE' } }) },
    },
  ),
  buttons: {
    [payPresented.container]: {
      SUBMIT: [isPaying(presented), asPaid, send],
      SAVE_AS_DRAFT: [isReadable(presented), asPaid, send],
      CLEAR: [clear({ empty: [PAID_ITEMS] }), untype(presented), begin],
    },
  },
});

export const paysInvoice = settles(payInvoice);
export const settlesInvoice = settles(settleInvoice, 'LBL_SETTLE_AMT');
