/*
 * Answers the requests that payment forms send and supplies the lists, template frames and
 * messages they have in common. paymentBasics gathers it: each answer is stored under its action
 * and a code, such as "INIT_ACTION PAYMNT", takes the request with the ledger and the user, and
 * returns a record made mostly of text fields. Accounts pass through payingAccount, so the list,
 * the balance answer and an opened form agree on the same figures. Amounts in two currencies go
 * through convert and then rateRecord, both when the user asks for a rate and when the charges are
 * shown. Deleting a template is the one answer here that moves a transaction to another state.
 */
import { accountName } from '../account-label';
import { dailyLimits, findAccount } from '../booking';
import { container, currencyFrom, list } from '../build';
import { ibanOf, savings, type Account } from '../data/accounts';
import { addresses, companies } from '../data/companies';
import { dateOrder, dayInWords, daysFromNow } from '../dates';
import { amountText, exactText, unitsOf } from '../money';
import { refuse, value } from '../refusals';
import type { Answer, Call, Rows, Share } from '../share';
import { findTransaction, transactionRow, moveTransaction, visibleTo, type Fields } from '../transactions';
import { words, type Pair } from '../words';
import { convert, openDeals, sumOfParts, type Part } from './conversion';
import { businessDay, holidays, isTooLate, nextBusinessDay } from './days';
import { deals } from './deals';
import { chargesOfTransfer } from './charges';
import { keptOf } from './kept';
import { euroText, quote } from './rates';

// What the bank answers about every kind of payment.

const done = (more: Fields = {}): Fields => ({ success: 'true', ...more });
/**
 * The count is taken from the same rows that are sent, so the two can't disagree. An empty list is
 * still a success, with a count of 0.
 */
const lookupList = (rows: Fields[]) => done(value({ ALL_RECORDS: rows, TOTAL_COUNT: rows.length }));

/** An account as payment forms take it. */
export const payingAccount = (account: Account): Fields => {
  // An account without an alias gets an empty text here, which also leaves its ALIAS_REF_NO empty
  // below. With an alias, that reference is N and the last six characters of the account number: a
  // number that ends in 123456 gives N123456.
  const { number, name, type, currency, balance, overdraft, alias = '' } = account;
  // What can be spent is the balance plus the overdraft, while AVAILABLE_CREDIT counts only the
  // part of the overdraft not yet used. With an overdraft of 1,000.00, a balance of 500.00 gives
  // 1,500.00 to spend and 1,000.00 of credit. A balance of -200.00 gives 800.00 for both, because
  // Math.min lets only a negative balance reduce the credit.
  return {
    INPUT_ORG_ACC_NO: accountName(account),
    INPUT_DEBIT_ACC_NO: number,
    DEBIT_ACC_NUM: words(`${number}-${name.english}`, `${number}-${name.arabic}`),
    OD_PORTAL_ACC_NO: number,
    ACCO_NAME: name,
    ALIAS_NAME: alias,
    ALIAS_REF_NO: alias ? `N${number.slice(-6)}` : '',
    ACC_TYPE: type === savings ? 'SAV' : 'CUR',
    ACC_TYPE_DESC: type,
    INPUT_DEBIT_CURRENCY: currency,
    CURR_AVAIL_BAL_AMT: amountText(balance + overdraft, currency),
    INPUT_AVAILABLE_BAL: `${amountText(balance + overdraft, currency)} ${currency}`,
    AVAIL_BAL: `${amountText(balance + overdraft, currency)} ${currency}`,
    DEBIT_AVAL_BAL: `${amountText(balance + overdraft, currency)} ${currency}`,
    INPUT_FROZEN_AMT: `${amountText(0, currency)} ${currency}`,
    UNCOLLECT_BAL: `${amountText(0, currency)} ${currency}`,
    INPUT_OVERDRAFT_LIMIT: `${amountText(overdraft, currency)} ${currency}`,
    AVAILABLE_CREDIT: `${amountText(overdraft + Math.min(balance, 0), currency)} ${currency}`,
    BANK_NAME: 'Corvexa',
    INPUT_DEBIT_BRANCH: words('Main branch', 'الفرع الرئيسي'),
    INPUT_DEBIT_COUNTRY: words('Germany', 'ألمانيا'),
    COUNTRY_CODE: 'DE',
    UNIT_ID: '001',
    CIF_NO: account.gcif,
  };
};
/** The accounts to choose from. For the receiving account, the request names the paying one, which is left out. */
const accountsToChoose: Rows = ({ ledger, user, params }) =>
  ledger.accounts
    .filter(({ gcif, number }) => gcif === user.gcif && number !== params.INPUT_DEBIT_ACC_NO)
    .map((account) => ({ ...payingAccount(account), DEBT_IBAN_NUMBER: ibanOf(account.number), DEBT_BANK_BIC: 'CRVXDEFFXXX' }));

/** The fields of a payment form that come from the account it pays from. */
const debitFields = (account: Account): Fields => {
  // Six fields are taken out because the form knows them by other names, and what remains in row
  // passes on unchanged. A field added to payingAccount therefore reaches the forms too, unless it
  // is taken out here.
  const { INPUT_ORG_ACC_NO, ACCO_NAME, ALIAS_NAME, ACC_TYPE, BANK_NAME, COUNTRY_CODE, ...row } = payingAccount(account);
  // ACCO_NAME is the pair of English and Arabic names, not a text. The currency appears twice: as
  // INPUT_DEBIT_CURRENCY, which comes with row, and again as the currency of the debit amount.
  return {
    ...row,
    deb_alias_name: ALIAS_NAME,
    INPUT_DEBIT_ACC_TYPE: ACC_TYPE,
    INPUT_DEBIT_BANK: BANK_NAME,
    INPUT_DEBIT_ORG_ACC_NO: INPUT_ORG_ACC_NO,
    INPUT_DEBIT_ACC_NAME: ACCO_NAME,
    REQ_COUNTRY_CODE: COUNTRY_CODE,
    INPUT_DEBIT_AMOUNT_CURR: account.currency,
  };
};

/**
 * A function and not a constant, so that the days are worked out at each request and don't stay at
 * the day on which the program started.
 */
export const dates = () => ({ CURRENT_BUSINESS_DATE: businessDay(), NEXT_BUSINESS_DATE: nextBusinessDay(), FUTURE_DATE: daysFromNow(180) });

/** The account for which the form was opened. */
const openedFor = ({ params, ledger, user }: Call): Fields => {
  // The account is looked up only if the request sets PREDATA_MODE, and only among those of the
  // user's own company. In the other cases the result is an empty record: the form opens without
  // an account, and nothing is refused.
  const account = params.PREDATA_MODE && findAccount(ledger, user.gcif, params.INPUT_DEBIT_ACC_NO);
  return account ? debitFields(account) : {};
};
/**
 * The value date starts out as the current business day. The account's fields are spread last, but
 * none of them shares a name with the dates, so neither replaces the other.
 */
export const begin: Answer = (call) => done({ ...dates(), INPUT_VALUE_DATE: businessDay(), ...openedFor(call) });
/** The same for bills and cards: the first and the last day on which they can be paid stand in a record of their own. */
export const beginDated = (call: Call): Fields =>
  done({ VALUE_DATE: { INPUT_VALUE_DATE: businessDay(), FUTURE_DATE: dates().FUTURE_DATE }, ...openedFor(call) });

/** The rate of a payment. If there are several rates, also what each of them converts. */
function rateRecord(parts: Part[], debit: string, credit: string): Fields {
  // The side that quote returns decides under which name the rate is sent: BAS_DEB_RATE for "D",
  // PAY_BAS_RATE for anything else. BASE_CCY carries the side itself, so the reader of the record
  // can tell which of the two names to expect.
  const { side } = quote(debit, credit);
  // The partial amounts are in the debit currency, whichever side the user typed. They come from
  // the same parts that exchange adds up, so each line shows its share of that debit amount.
  const each = parts.map((part) => ({ DEAL_REF: part.deal, DEAL_RATE: part.rate, DEBIT_AMOUNT: amountText(part.taken, debit) }));
  // The first part's rate stands for the payment as a whole, so parts must hold at least one
  // entry. CONTRACTS appears from two parts on: with a single part, the spread of false adds
  // nothing.
  return { BASE_CCY: side, [side === 'D' ? 'BAS_DEB_RATE' : 'PAY_BAS_RATE']: parts[0].rate, ...(parts.length > 1 && { CONTRACTS: each }) };
}

/**
 * Works out the amount that the user didn't type. A filled credit amount takes precedence, and
 * only without one does the debit amount count. For 100.00 typed as the credit amount in USD with
 * EUR as the debit currency, typed is 100.00 USD in units, sum.taken becomes the debit amount in
 * EUR, and the 100.00 goes back as the credit amount.
 */
export const exchange: Answer = ({ params, user, ledger }) => {
  const { INPUT_DEBIT_CURRENCY: debit, INPUT_CREDIT_AMOUNT_CURR: credit } = params;
  const { INPUT_DEBIT_AMOUNT: taken = '', INPUT_CREDIT_AMOUNT: given } = params;
  // Each amount must be read with its own currency: given belongs to the credit side, taken to the
  // debit side. If neither is sent, the empty default of taken is what gets converted.
  const typed = given ? unitsOf(given, credit) : unitsOf(taken, debit);
  // The last argument tells convert which side is fixed: true for the credit amount, false for the
  // debit amount. It must match the choice made for typed one line earlier, or the units would be
  // taken for the other currency.
  const parts = convert(ledger, user.gcif, [debit, credit], params, typed, Boolean(given));
  const sum = sumOfParts(parts);
  // The record of charges has another one of the same name inside. The outer one holds the rate,
  // the inner one the charges, which stay empty here and are filled in by costs. Both answers thus
  // have the same shape.
  return done({
    INPUT_DEBIT_AMOUNT: given ? amountText(sum.taken, debit) : exactText(taken, debit),
    INPUT_CREDIT_AMOUNT: given ? exactText(given, credit) : amountText(sum.given, credit),
    TXN_CHARGES: { ...rateRecord(parts, debit, credit), TXN_CHARGES: {} },
  });
};

/** What the payment costs, with the rate that it is paid at. */
const costs: Answer = ({ params, data, user, ledger }) => {
  // The payment is read from data, where the values have no fixed type, hence the String calls.
  // Only the function code comes from params.
  const [debit, credit] = [String(data.INPUT_DEBIT_CURRENCY), String(data.INPUT_CREDIT_AMOUNT_CURR)];
  const charges = chargesOfTransfer({ functionCode: params.INPUT_FUNCTION_CODE, data });
  // The name of the charge in the user's language is the key. Two charges with the same name would
  // therefore end up as one line, with the amount of the later one. The amounts are in euros,
  // whatever the currencies of the payment.
  const TXN_CHARGES = Object.fromEntries(charges.map(([charge, cents]) => [charge.in(user.language), euroText(cents)]));
  // AMOUNT_TYPE decides which amount is fixed: "C" keeps the credit amount, anything else keeps
  // the debit amount. Unlike exchange, this can't go by which field is filled, as the other amount
  // may have been worked out and stored as well.
  const isGiven = data.AMOUNT_TYPE === 'C';
  const fixed = isGiven ? unitsOf(String(data.INPUT_CREDIT_AMOUNT), credit) : unitsOf(String(data.INPUT_DEBIT_AMOUNT), debit);
  // Kept as a function so that convert runs only if the currencies differ. For a payment from EUR
  // to EUR, the answer holds charges and no rate.
  const rates = () => rateRecord(convert(ledger, user.gcif, [debit, credit], data, fixed, isGiven), debit, credit);
  return done({ TXN_CHARGES: { ...(debit !== credit && rates()), TXN_CHARGES } });
};

/** The text stays with the payment, and its approver may write dates in another order: so the day is in words. */
const tooLate = (currency: unknown) => {
  // The date is the next business day counted from now and not from the payment's value date. Both
  // languages are put into the text at once, so whoever reads it later gets the same day.
  const { english, arabic } = dayInWords(nextBusinessDay());
  return words(
    `It is too late for payments in ${currency} today. This one leaves on ${english}.`,
    `فات موعد الدفع بعملة ${currency} اليوم. سيُنفذ هذا الدفع في ${arabic}.`,
  );
};

/**
 * Builds the record from which a form is filled. Reference and version are spread last, so they
 * come from the transaction itself even if its stored data has fields of the same names. Without a
 * match the result is undefined, which template turns into a refusal.
 */
const templateOf = ({ params, ledger, user }: Call): Fields | undefined => {
  const template = findTransaction(ledger, user, params.TEMPLATE_REF_NO);
  return (
    template && { ...template.data, ...keptOf(template), INPUT_REFERENCE_NO: template.reference, INPUT_VER_NO: String(template.version) }
  );
};
/**
 * Serves both GET_TEMPLATE_DTLS and VIEW_TEMP, so a change here affects using a template as well
 * as looking at it.
 */
const template: Answer = (call) => {
  const found = templateOf(call);
  return found ? { TEMPLATE_MAP: found } : refuse('UNKNOWN_TXN');
};
/**
 * Goes through findTransaction first to get the version, since the request is read only for the
 * reference.
 */
const deleteTemplate: Answer = ({ params, ledger, user }) => {
  const found = findTransaction(ledger, user, params.TEMPLATE_REF_NO);
  // moveTransaction takes a row of text fields, so the version, which templateOf likewise turns
  // into text, is converted here.
  const row = { TXN_REF_NUM: found?.reference, INPUT_VER_NO: String(found?.version) };
  // The result is either a text, which is the code of a refusal, or the transaction that was
  // moved. The type check must come before the reference is read.
  const deleted = moveTransaction(ledger, user, 'DEL_TXN', row);
  return typeof deleted === 'string' ? refuse(deleted) : { TEMPLATE_REF_NO: deleted.reference };
};

/**
 * Answers for requests about payments. paymentBasics adds PAYMNT to each key, so a key here is the
 * bare action, and a second entry for the same action would replace the first.
 */
const ofPayments: Record<string, Answer> = {
  INIT_ACTION: begin,
  GET_EXCHANGE_RATE: exchange,
  GET_TXN_CHRG_DTLS: costs,
  // An account that isn't found, or that belongs to another company, gives an empty list and no
  // refusal.
  GET_ACC_BALANCE: ({ params, ledger, user }) => {
    const account = findAccount(ledger, user.gcif, params.INPUT_DEBIT_ACC_NO);
    return lookupList(account ? [payingAccount(account)] : []);
  },
  // Uses the same rows as the list WGT_OWN_ACCOUNTS, so the paying account named in the request is
  // left out here too.
  GET_OWN_ACCOUNTS: (call) => lookupList(accountsToChoose(call)),
  // The message is sent only if it is too late. For a payment in time the answer is a bare
  // success, so the absence of ERR_MSG is what says yes.
  VALIDATE_TRANS_TIME: ({ params: { beneCurrency, INPUT_VALUE_DATE } }) =>
    done(isTooLate(beneCurrency, INPUT_VALUE_DATE) ? { ERR_MSG: tooLate(beneCurrency) } : {}),
  GET_TEMPLATE_DTLS: template,
  VIEW_TEMP: template,
  DEL_TEMP: deleteTemplate,
};

/**
 * The figures are in euros, whatever the payment's currency. With a limit of 50,000.00 and
 * 12,000.00 used, 38,000.00 is left. The reference of the payment at hand is passed on to
 * dailyLimits together with the user.
 */
const limits: Answer = ({ ledger, user, data }) => {
  const { limit, used } = dailyLimits(ledger, user, data.INPUT_REFERENCE_NO);
  return done({
    BASE_CURRENCY: 'EUR',
    DAILY_PAYMNT_LIMIT: euroText(limit),
    USED_PAY_LIMIT: euroText(used),
    AVAIL_PAY_LIMIT: euroText(limit - used),
  });
};

/**
 * Checks a typed deal reference from the general to the particular: whose deal it is, which
 * currencies it is for, whether it can still be used. Each failure is sent as a success with an
 * ERR_MSG, not as a refusal, and the first one that applies ends the check.
 */
const deal: Answer = ({ params, user, ledger }) => {
  const { DEAL_REF_NO, INPUT_DEBIT_CURRENCY: debit, INPUT_CREDIT_AMOUNT_CURR: credit } = params;
  const found = deals.get(DEAL_REF_NO);
  // An unknown reference gives undefined, which differs from the user's company as well. Unknown
  // deals and deals of other companies thus get the same message, and nobody learns that someone
  // else's deal exists. After this line, found is certain to be a deal.
  if (found?.gcif !== user.gcif) return done({ ERR_MSG: words('The bank knows no such deal.', 'لا يعرف البنك هذه الصفقة.') });
  // The direction counts: a deal for EUR to USD doesn't serve a payment from USD to EUR. The
  // message names the deal's currencies, which is fine only because ownership was checked before.
  if (found.debit !== debit || found.credit !== credit) {
    return done({
      ERR_MSG: words(`This deal is for ${found.debit} to ${found.credit}.`, `هذه الصفقة للتحويل من ${found.debit} إلى ${found.credit}.`),
    });
  }
  // Asked last, because openDeals is given the currency pair: by now a miss can no longer be due
  // to the wrong company or the wrong currencies, so this message fits.
  if (!openDeals(ledger, user.gcif, [debit, credit], params).has(DEAL_REF_NO)) {
    return done({ ERR_MSG: words('This deal has ended or is used up.', 'انتهت هذه الصفقة أو استُنفدت.') });
  }
  return done({ DEAL_RATE: found.rate, EXP_DATE: found.expires, DEALER_NAME: found.dealer, DEAL_BOOKED_DATE: found.bookedOn });
};

/** Savings accounts can't make regular payments. */
const mayRepeat: Answer = ({ params, ledger, user }) => {
  // An account that isn't found counts as not valid, just like a savings account.
  const account = findAccount(ledger, user.gcif, params.ACC_NO);
  return done({ STATUS: account && account.type !== savings ? 'VALID' : 'NOT_VALID' });
};

/**
 * Answers stored under VSBLTY instead of PAYMNT. They take part of their input from data, while
 * those of ofPayments mostly read params, so an answer can't simply be moved from one record to
 * the other.
 */
const ofEveryone: Record<string, Answer> = {
  // The company must have an entry both in companies and in addresses. Without the first, reading
  // its English name would throw. Name and address are separated by a line break.
  GET_CORPORATE_DETAIL: ({ user: { gcif } }) => done({ CORPORATE_DETAILS: `${companies[gcif].english}\n${addresses[gcif]}` }),
  GET_PAYMENT_DATE: () => done(dates()),
  GET_UTIL_DAILY_LIMITS: limits,
  // Checks the payment as it stands in data. The credit currency decides, and the debit currency
  // steps in if the credit one is missing or empty. The message sits one level deeper than in
  // VALIDATE_TRANS_TIME, inside CUTOFF_DETAILS.
  IS_CUTOFFTIME_EXCEEDED: ({ data }) => {
    const currency = data.INPUT_CREDIT_AMOUNT_CURR || data.INPUT_DEBIT_CURRENCY;
    return done(isTooLate(currency, data.INPUT_VALUE_DATE) ? { CUTOFF_DETAILS: { MESSAGE: tooLate(currency) } } : {});
  },
  VALIDATE_DEAL_REF: deal,
  // Compares strictly: a payment on the very day the deal ends gives "false", one on the day after
  // gives "true". The flag is sent as text, not as a boolean.
  DEAL_EXPIRY_DATE_CHECK: ({ params: { INPUT_VALUE_DATE, EXP_DEAL_DATE } }) =>
    done({ dealExpiryFlag: String(dateOrder(INPUT_VALUE_DATE) > dateOrder(EXP_DEAL_DATE)) }),
};

/**
 * One entry for each holiday, all under the same key, in the order of holidays.
 */
export const closedDays = holidays.map((rawValue) => ({ rawKey: 'DISABLED_DATES', rawValue }));

/** An item that takes one of the company's accounts. */
export const accountLookup = {
  widgetId: 'WGT_OWN_ACCOUNTS',
  widgetProductCode: 'PAYMNT',
  widgetSubProductCode: 'BKSIFT',
  widgetFunctionCode: 'CRIFT',
  dsKeyColumnId: 'INPUT_ORG_ACC_NO',
  columnType: 'string',
};

/** Sentences that stand in the app's code: their English words are the key. */
const inArabic = (texts: Record<string, string>): Record<string, Pair> =>
  Object.fromEntries(Object.entries(texts).map(([english, arabic]) => [english, [english, arabic]]));

/**
 * Some keys are codes, others are whole English sentences that have to match the app's wording to
 * the letter, full stop included. The numbers in braces are places for values and must occur in
 * both languages.
 */
const problems: Record<string, Pair> = {
  ...inArabic({
    'Payment Details should not start with Special character.': 'يجب أن تبدأ تفاصيل الدفع بحرف أو رقم.',
    'Payment Details should not be greater than {0} characters.': 'يجب ألا تزيد تفاصيل الدفع على {0} حرفاً.',
    'No special characters allowed other than dot and comma': 'لا يُسمح بأي رموز سوى النقطة والفاصلة.',
    'Please enter the Debit Amount greater than Zero.': 'أدخل مبلغاً أكبر من الصفر.',
    'Please enter the Credit Amount greater than Zero.': 'أدخل مبلغاً أكبر من الصفر.',
    'Your Deal is Expiring on {0}. Please provide a valid Deal Reference.': 'تنتهي صفقتك في {0}. أدخل مرجع صفقة سارية.',
    'This booked rate has ended or is used up: {0}. The amounts are worked out without it.':
      'انتهى هذا السعر المحجوز أو استُنفد: {0}. احتُسبت المبالغ بدونه.',
  }),
  LBL_RATE1: ['1 {0} = {1} {2}', '1 {0} = {1} {2}'],
  // Each amount is kept apart: otherwise its currency would turn the whole Arabic line around.
  LBL_RATE_DEAL: ['{0} {1} at {2} ({3})', '\u2066{0} {1}\u2069 بسعر {2} ({3})'],
  LBL_RATE_REST: ['{0} {1} at {2} (the bank’s own rate)', '\u2066{0} {1}\u2069 بسعر {2} (سعر البنك)'],
  LBL_ERR_RECORD_SELECT: ['Choose a booked rate in the last row first.', 'اختر أولاً سعراً محجوزاً في الصف الأخير.'],
  LBL_ERR_MAX_LIMIT: ['No more booked rates can be used for this payment.', 'لا يمكن استخدام أسعار محجوزة أخرى لهذا الدفع.'],
  CONFIRMATION: ['Please note', 'يرجى الانتباه'],
  LBL_CONFIRMATION: ['Please confirm', 'يرجى التأكيد'],
  DEBIT_ACC_DRAFT_ERROR: ['Choose the account to pay from first.', 'اختر أولاً الحساب الذي ستدفع منه.'],
  ERR_INPUT_DEBIT_ORG_ACC_NO: ['Choose the account to pay from first.', 'اختر أولاً الحساب الذي ستدفع منه.'],
  ERR_INVAL_DEBT_AMT: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
  ERR_INVAL_CRDT_AMT: ['Enter an amount above zero.', 'أدخل مبلغاً أكبر من الصفر.'],
  FIRST_PAY_DATE_MAND_ERROR: ['Choose the day of the first payment.', 'اختر يوم الدفعة الأولى.'],
  LAST_PAY_DATE_MAND_ERROR: ['Choose the day of the last payment, or the number of payments.', 'اختر يوم الدفعة الأخيرة أو عدد الدفعات.'],
  EXEC_FREQ_MAND_ERROR: ['Choose how often to pay.', 'اختر عدد مرات الدفع.'],
  VALUE_OF_EXEC_MAND_ERROR: ['Enter how many periods lie between two payments.', 'أدخل عدد الفترات بين دفعتين.'],
  SI_FREQ_UNIT_ERROR: ['Enter how many periods lie between two payments.', 'أدخل عدد الفترات بين دفعتين.'],
  ERR_SI_ENTL_CHECK: [
    'This account can’t make recurring payments. Pay once, or choose another account.',
    'لا يمكن لهذا الحساب تنفيذ دفعات متكررة. ادفع مرة واحدة أو اختر حساباً آخر.',
  ],
  SI_PAYMNT_ERROR_1: ['The last payment must come after the first.', 'يجب أن تكون الدفعة الأخيرة بعد الأولى.'],
  SI_PAYMNT_ERROR_2: ['The first payment must come before the last.', 'يجب أن تكون الدفعة الأولى قبل الأخيرة.'],
  LBL_BATCH_NOT_POSSIBLE: ['A standing instruction can’t wait in a batch.', 'لا يمكن إضافة تعليمات دائمة إلى حزمة.'],
  LBL_TEMPLATE_DELETE_MSG: ['Delete this template?', 'هل تريد حذف هذا النموذج؟'],
  LBL_TEMP_DELETE_MSG: ['Delete this template?', 'هل تريد حذف هذا النموذج؟'],
  LBL_PLS_SELECT_PAYMENT_CCY: ['Choose the account to pay to first.', 'اختر أولاً الحساب المستفيد.'],
  SECURITY_ERROR: ['This transaction can’t be shown to you.', 'لا يمكن عرض هذه المعاملة لك.'],
  ERR_INIT: ['This account can’t be used', 'لا يمكن استخدام هذا الحساب'],
  ERR_INIT_VALD_ERROR: ['The bank takes no payment from this account now.', 'لا يقبل البنك الدفع من هذا الحساب حالياً.'],
  ERR_INIT_VALD_ERROR_RESSTATUS: [
    'The bank could not check this account. Please try again.',
    'تعذر على البنك التحقق من الحساب. حاول مرة أخرى.',
  ],
  ERR_INIT_VALD_ERROR_DEBIT: ['Nothing may leave this account now.', 'لا يمكن الخصم من هذا الحساب حالياً.'],
  ERR_INIT_VALD_ERROR_CREDIT: ['Nothing may reach this account now.', 'لا يمكن الإيداع في هذا الحساب حالياً.'],
  ERR_INIT_VALD_ERROR_BLOCKED: ['This account is blocked.', 'هذا الحساب موقوف.'],
};

/**
 * Lists the templates that the user may see. What the menu offers depends on the row: a template
 * without deeds and without a payment mode gets "NONE", the others can be paid again, and only
 * their maker may also change or delete them. The fields after transactionRow replace those of the
 * same name in it.
 */
const templates: Rows = ({ ledger, user }) =>
  ledger.transactions
    .filter((each) => each.product === 'PAYMNT' && each.status === 'TMP' && visibleTo(user, each))
    .map((each) => ({
      ...transactionRow(each),
      TEMPLATE_REF_NO: each.reference,
      OD_PRODUCT_CODE: each.product,
      OD_SUBPROD_CODE: each.subProduct,
      OD_FUNCTION_CODE: each.functionCode,
      TEMPLATE_NAME: each.data.INPUT_TMPLT_NAME ?? each.data.TEMPLATE_NAME,
      MENUS_AVAILABLE:
        (each.deeds ?? each.data.PAYMENT_MODE)
          ? ['CNTX_INIT_TRANSACTIO', ...(each.maker === user.id ? ['CNTX_TEMP_EDIT', 'CNTX_TEMP_DELETE'] : [])]
          : ['NONE'],
    }));

/**
 * One frame for changing a template and four for deleting one. The four differ only in their ID,
 * and all five share the same form and codes.
 */
const templateFrames: Share[] = [
  container({
    id: 'CONTAINER_TEMPLATE_EDIT',
    form: 'FORM_PAYMNT_CRIFT',
    bundle: 'TEMPLATE_FRAMES',
    codes: ['PAYMNT', 'BKSIFT', 'CRIFT', 'TEMPLATE'],
    buttons: { EDIT_TEMP: { label: ['Save', 'حفظ'] } },
  }),
  // Some forms have their own container for this.
  ...['CONTAINER_TEMPLATE_DEL', 'CONTAIN_CROSSTEMP_DEL', 'CONTAIN_TMPDD_DEL', 'CONTAIN_TMPMG_DEL'].map((id) =>
    container({
      id,
      form: 'FORM_PAYMNT_CRIFT',
      bundle: 'TEMPLATE_FRAMES',
      codes: ['PAYMNT', 'BKSIFT', 'CRIFT', 'TEMPLATE'],
      buttons: { DELETE: { label: ['Delete', 'حذف'] } },
    }),
  ),
];

/**
 * The keys of replies join an action and a code with one space, so the same action can have
 * different answers under PAYMNT and VSBLTY. mayRepeat is entered by itself, under the function
 * RECUR that is declared just above it.
 */
export const paymentBasics: Share[] = [
  ...templateFrames,
  {
    functions: { RECUR: { PRODUCT: 'PAYMNT', SUBPROD: 'RECPAY', FUNCTION: 'RECUR' } },
    replies: Object.fromEntries([
      ...Object.entries(ofPayments).map(([action, answer]) => [`${action} PAYMNT`, answer]),
      ...Object.entries(ofEveryone).map(([action, answer]) => [`${action} VSBLTY`, answer]),
      ['SI_VAL RECUR', mayRepeat],
    ]),
    texts: { CASH: problems },
  },
  list({
    widget: 'WGT_OWN_ACCOUNTS',
    title: ['Accounts to pay from', 'حسابات الدفع'],
    rows: accountsToChoose,
    codes: ['PAYMNT', 'BKSIFT', 'CRIFT'],
    columns: [
      ['INPUT_ORG_ACC_NO', ['Account', 'الحساب']],
      ['CURR_AVAIL_BAL_AMT', ['Available', 'المتاح'], 'amount', currencyFrom('INPUT_DEBIT_CURRENCY')],
      ['ACC_TYPE_DESC', ['Type', 'النوع'], 'string', { place: 'details' }],
    ],
    menu: { CNTX_OWN_TRANSFER: { label: ['Transfer between accounts', 'تحويل بين الحسابات'], needs: 'SAVE_TXN' } },
  }),
  list({
    widget: 'WGT_TEMPLATE',
    title: ['Templates', 'النماذج'],
    rows: templates,
    view: 'TEMPLATE_LIST_VIEW',
    columns: [
      ['TEMPLATE_NAME', ['Name', 'الاسم']],
      ['TXN_AMOUNT', ['Amount', 'المبلغ'], 'amount', currencyFrom('TXN_CCY')],
      ['TXN_TO', ['To', 'إلى']],
      ['ACTION_DISPVAL', ['Kind', 'النوع'], 'string', { place: 'details' }],
    ],
    menu: { CNTX_INIT_TRANSACTIO: ['Pay again', 'الدفع مجدداً'], CNTX_TEMP_EDIT: ['Change', 'تعديل'], CNTX_TEMP_DELETE: ['Delete', 'حذف'] },
  }),
];
