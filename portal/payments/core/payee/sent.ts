import { readFrom, type Ids, type Sent } from '../../../shell/form';
import type { FormManager } from '../../../../framework/forms/manager';

/** Fields of a beneficiary that is typed in, and where a registered one has the same. */
const adhocFields: Record<string, string> = {
  BENE_AC_NO: 'BENE_ACC_NO',
  BENE_AC_NAME: 'BENE_ACC_NAME',
  BENE_BANK_NAME: 'BENE_BANK',
  BRANCH_NAME: 'BENE_BRANCH',
  COUNTRY_NAME: 'BENE_BANK_COUNTRY',
};
export const BIC_OF_PAYEE = 'BENE_BANK_SWIFT_CODE';

/**
 * The bank reads every beneficiary from the fields of one that was typed in. `typed`: the `payee_type` of those who are. `bic`: where it reads
 * the code of the payee's bank. `own`: what choosing a registered one fills by itself.
 */
export function payeeSent(typed: string, bic = BIC_OF_PAYEE, own: Ids = []): Sent {
  const copies = Object.entries({ ...adhocFields, [bic]: 'BENE_BANK_BIC' }).filter(([field]) => !own.includes(field));
  return readFrom(Object.fromEntries(copies), ({ payee_type }) => payee_type !== typed);
}

/** The same for forms that the bank describes alone: it is written into them. */
export function RegisterToAdhocConversion({ model }: FormManager): void {
  for (const [adhoc, registered] of Object.entries({ ...adhocFields, [BIC_OF_PAYEE]: 'BENE_BANK_BIC' })) {
    const value = model.getValue(registered);
    if (value) model.md[adhoc] = value;
  }
}
