// How the fields of a beneficiary's bank are called and which of them show: that depends on the country, and on whether a code names the bank.
import { text } from '../../../shell/ask';
import { get, isViewMode } from '../../../shell/fields';
import { change } from '../../../shell/form';
import { conditionalLabel, mandatoryLabel } from '../codes';
import type { FormManager } from '../../../../framework/forms/manager';

interface RoutingKind {
  COUNTRY_CODE: string;
  DISPLAY_NM_CODE: string;
}

/** Calls a field as the country calls the numbers of its banks. */
export function routingNumber(kinds: readonly RoutingKind[], fm: FormManager, country: string, field: string): void {
  const kind = kinds.find(({ COUNTRY_CODE }) => COUNTRY_CODE === country);
  fm.setLabel(field, text(kind ? `LBL_${kind.DISPLAY_NM_CODE}` : 'LBL_COMMON'));
}

/** The same with the countries that the bank has sent for this form, if it has. */
export function labelRouting(fm: FormManager, field: string, country: string): void {
  const kinds = fm.model.getValue<RoutingKind[]>('ROUTING_NUMBER');
  if (kinds?.length) routingNumber(kinds, fm, country, field);
}

/** Typed in where no code names the bank, and filled from its code otherwise. */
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

/** After a bank was found, or taken out again. Only some forms have such fields. */
export function labelBank(fm: FormManager): void {
  if (!fm.findField('BANK_COMP_CBFT')) return;
  change(fm, { unmark: ['BENE_IDEN_CODE', 'COUNTRY_NAME_E'] });
  cbftSetLabel(fm);
  fm.setLabel('BENE_ROUTING_NO', text('LBL_BENE_ROUTING_NUM'));
}
