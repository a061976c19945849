// The labels of the fields for a beneficiary's bank, and which of them show.
// That depends on the country, and on whether the bank was found by a code.
import { text } from '../../../shell/ask';
import { get, isViewMode } from '../../../shell/fields';
import { change } from '../../../shell/form';
import { conditionalLabel, mandatoryLabel } from '../codes';
import type { FormManager } from '../../../../framework/forms/manager';

interface RoutingKind {
  COUNTRY_CODE: string;
  DISPLAY_NM_CODE: string;
}

/** Labels a field with this country's name for the numbers of its banks. */
export function routingNumber(kinds: readonly RoutingKind[], fm: FormManager, country: string, field: string): void {
  const kind = kinds.find(({ COUNTRY_CODE }) => COUNTRY_CODE === country);
  fm.setLabel(field, text(kind ? `LBL_${kind.DISPLAY_NM_CODE}` : 'LBL_COMMON'));
}

/** As `routingNumber`, with the names that the bank has sent for this form, if any. */
export function labelRouting(fm: FormManager, field: string, country: string): void {
  const kinds = fm.model.getValue<RoutingKind[]>('ROUTING_NUMBER');
  if (kinds?.length) routingNumber(kinds, fm, country, field);
}

/** The fields for a bank that is typed in, and for one that was found by its code. */
const typed = ['BANK_NAME_E', 'BRANCH_NAME_E', 'CITY_NAME_E', 'COUNTRY_NAME_E'];
const found = ['BANK_NAME', 'BRANCH_NAME', 'CITY_NAME', 'COUNTRY_NAME'];

const labels: Record<string, string> = {
  BANK_COMP_CBFT: 'LBL_BENE_BANK',
  BRANCH_COMP_CBFT: 'LBL_BRANCH_NAME',
  CITY_COMP_CBFT: 'LBL_CITY_NAME',
  BIC_CODE_COMP: 'LBL_SWIFT_CODE_BUTON',
  CNTRY_COMP_CBFT: 'LBL_BENEFICIARY_BANK_COUNTRY',
};

export function cbftSetLabel(fm: FormManager): void {
  const isFound = Boolean(get(fm, 'BENE_IDEN_CODE'));
  change(fm, { show: [...(isFound ? found : typed), 'BENE_ROUTING_NO'], hide: isFound ? typed : found });
  for (const [field, key] of Object.entries(labels)) {
    const isOptional = field === 'BIC_CODE_COMP' || (!isFound && field !== 'CNTRY_COMP_CBFT');
    const marked = isOptional ? conditionalLabel : isFound ? String : mandatoryLabel;
    fm.setLabel(field, (isViewMode(fm) ? String : marked)(text(key)));
  }
}

/** Called when a bank was found or removed. Only some forms have these fields. */
export function labelBank(fm: FormManager): void {
  if (!fm.findField('BANK_COMP_CBFT')) return;
  change(fm, { unmark: ['BENE_IDEN_CODE', 'COUNTRY_NAME_E'] });
  cbftSetLabel(fm);
  fm.setLabel('BENE_ROUTING_NO', text('LBL_BENE_ROUTING_NUM'));
}
