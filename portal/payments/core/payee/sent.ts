import { readFrom, type Ids, type Row, type Sent } from '../../../shell/form';
import type { FormManager } from '../../../../framework/forms/manager';

/** Field of a payee who is typed in -> field with the same value of a registered one. */
const adhocFields: Record<string, string> = {
  BENE_AC_NO: 'BENE_ACC_NO',
  BENE_AC_NAME: 'BENE_ACC_NAME',
  BENE_CCY: 'BENE_CURRENCY',
  BENE_BANK_NAME: 'BENE_BANK',
  BRANCH_NAME: 'BENE_BRANCH',
  CITY_NAME: 'BENE_BRANCH_CITY',
  COUNTRY_NAME: 'BENE_BANK_COUNTRY',
};
export const BIC_OF_PAYEE = 'BENE_BANK_SWIFT_CODE';
/** What the fields for registered payees lack, from those for typed ones. `bic` is the field there for the code of the payee's bank. */
export const onlyTyped = (payment: Row, bic = 'SWIFT_CODE'): Row =>
  Object.fromEntries(
    Object.entries({ ...adhocFields, [bic]: 'BENE_BANK_BIC' })
      .filter(([typed, registered]) => payment[typed] && !payment[registered])
      .map(([typed, registered]) => [registered, payment[typed]]),
  );
/** A payment with its payee in the fields for registered ones, also if that one was typed. */
export const asRegistered = (payment: Row): Row => ({ ...payment, ...onlyTyped(payment) });

/**
 * The bank reads all payees from the fields for typed ones: those of a registered one are copied there. `typed` is the `payee_type` of typed
 * payees, `bic` the field for the code of the payee's bank. `own` are fields that need no copy.
 */
export function payeeSent(typed: string, bic = BIC_OF_PAYEE, own: Ids = []): Sent {
  const copies = Object.entries({ ...adhocFields, [bic]: 'BENE_BANK_BIC' }).filter(([field]) => !own.includes(field));
  return readFrom(Object.fromEntries(copies), ({ payee_type }) => payee_type !== typed);
}

/** As `payeeSent`, for forms without rules here: the values are written into the form. */
export function RegisterToAdhocConversion({ model }: FormManager): void {
  for (const [adhoc, registered] of Object.entries({ ...adhocFields, [BIC_OF_PAYEE]: 'BENE_BANK_BIC' })) {
    const value = model.getValue(registered);
    if (value) model.md[adhoc] = value;
  }
}
