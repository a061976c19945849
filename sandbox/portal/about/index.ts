import type { Ledger } from '../ledger';
import type { Fields, Transaction } from '../transactions';
import type { Part } from './fields';
import { moreAbout } from './more';
import { SentForm } from './sent-form';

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
  const { data } = transaction;
  const form = new SentForm(ledger, transaction);
  const first = (part: Part) => form.filled(part)[0];
  const say = (part: Part) => form.text(first(part));
  const documents = documentsIn(data);
  return {
    // Also over what a form had sent along of an earlier one.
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
    TXN_MORE: moreAbout(ledger, transaction, form),
    TXN_AMOUNT: data[first('amount')] ?? '',
    TXN_CCY: form.currency(first('amount')) ?? '',
    TXN_CREDIT_AMOUNT: data[first('credit')] ?? '',
    TXN_CREDIT_CCY: form.currency(first('credit')) ?? '',
  };
}

/** Run before each request, so that whoever makes or changes a transaction need not think of it. */
export function describeTransactions(ledger: Ledger): void {
  for (const transaction of ledger.transactions) transaction.about ??= aboutOf(ledger, transaction);
}
