import type { FormManager } from '../../../framework/forms/manager';

/** Fields of a beneficiary that is typed in, and where a registered one has the same. */
const adhocFields: Record<string, string> = {
  BENE_AC_NO: 'BENE_ACC_NO',
  BENE_AC_NAME: 'BENE_ACC_NAME',
  BENE_BANK_NAME: 'BENE_BANK',
  BENE_BANK_SWIFT_CODE: 'BENE_BANK_BIC',
  BRANCH_NAME: 'BENE_BRANCH',
  COUNTRY_NAME: 'BENE_BANK_COUNTRY',
};

/** The bank reads every beneficiary from the fields of one that was typed in. */
export function RegisterToAdhocConversion({ model }: FormManager): void {
  for (const [adhoc, registered] of Object.entries(adhocFields)) {
    const value = model.getValue(registered);
    // No field shows these of a registered one, so nothing has to follow.
    if (value) model.md[adhoc] = value;
  }
}
