import { bookingOf } from '../booking';
import type { Ledger } from '../ledger';
import { amountText } from '../money';
import { isPayment, type Fields, type Transaction } from '../transactions';
import type { Part } from './fields';
import { moreAbout } from './more';
import { SentForm } from './sent-form';

/** The files that came with it, for forms that list them. */
const documentsIn = (data: Fields): Fields[] =>
  Object.values(data)
    .flatMap((value) => (Array.isArray(value) ? (value as (Fields | null)[]) : []))
    .flatMap((file) =>
      file?.enryptedFileName
        ? [{ FILE_NAME: file.filename, FILE_DESC: data.CRD_ATTACHMENTS_DETAILS ?? '', ENCRYPT_FILENM: file.enryptedFileName }]
        : [],
    );

/** Some windows ask only for the amount that leaves. The approver must also read what arrives in another currency. */
function converted(ledger: Ledger, transaction: Transaction): Fields {
  const { gcif, data, lines } = transaction;
  const booking = isPayment(transaction) && !lines ? bookingOf(ledger, gcif, data, true) : undefined;
  return booking && booking.currency !== booking.debit.currency
    ? { TXN_CREDIT_AMOUNT: amountText(booking.given, booking.currency), TXN_CREDIT_CCY: booking.currency }
    : { TXN_CREDIT_AMOUNT: '', TXN_CREDIT_CCY: '' };
}

/** What everybody reads of a transaction, under the same names for every form. */
function aboutOf(ledger: Ledger, transaction: Transaction): Fields {
  const { data } = transaction;
  const form = new SentForm(ledger, transaction);
  const first = (part: Part) => form.filled(part)[0];
  const say = (part: Part) => form.text(first(part));
  const documents = documentsIn(data);
  const { changes, more } = moreAbout(ledger, transaction, form);
  return {
    // Always set: the form may have sent the files of an earlier transaction.
    fileDetail: documents.length ? documents : undefined,
    TXN_TO: say('to'),
    TXN_TO_ACC: first('account') === first('to') ? '' : say('account'),
    TXN_TO_BANK: say('bank'),
    TXN_PROVIDER: say('provider'),
    TXN_TO_BIC: say('bic'),
    TXN_FROM: say('from'),
    TXN_FROM_NAME: form.account(first('from'))?.name ?? say('from'),
    TXN_DATE: data[first('on')] ?? '',
    TXN_PURPOSE: say('purpose'),
    TXN_MORE: more,
    TXN_CHANGES: changes,
    TXN_AMOUNT: data[first('amount')] ?? '',
    TXN_CCY: form.currency(first('amount')) ?? '',
    ...(first('credit')
      ? { TXN_CREDIT_AMOUNT: data[first('credit')], TXN_CREDIT_CCY: form.currency(first('credit')) ?? '' }
      : converted(ledger, transaction)),
  };
}

/** Run before each request, so that no code that makes or changes a transaction has to think of it. */
export function describeTransactions(ledger: Ledger): void {
  for (const transaction of ledger.transactions) transaction.about ??= aboutOf(ledger, transaction);
}
