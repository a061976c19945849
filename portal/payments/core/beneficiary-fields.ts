import type { FormManager } from '../../../framework/forms/manager';

/** Fields of a beneficiary that is typed in, and where a registered one has the same. */
export const adhocFields: Record<string, string> = {
  BENE_AC_NO: 'BENE_ACC_NO',
  BENE_AC_NAME: 'BENE_ACC_NAME',
  BENE_BANK_NAME: 'BENE_BANK',
  BRANCH_NAME: 'BENE_BRANCH',
  COUNTRY_NAME: 'BENE_BANK_COUNTRY',
};

/** The bank reads every beneficiary from the fields of one that was typed in. `bic`: where it reads the code of the payee's bank. */
export function RegisterToAdhocConversion({ model }: FormManager, bic = 'BENE_BANK_SWIFT_CODE'): void {
  for (const [adhoc, registered] of Object.entries({ ...adhocFields, [bic]: 'BENE_BANK_BIC' })) {
    const value = model.getValue(registered);
    // No field shows these of a registered one, so nothing has to follow.
    if (value) model.md[adhoc] = value;
  }
}
