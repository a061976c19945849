// The characters that fields of payments allow: the bank's forms use these names.
import { vTypeRegistry } from '../../../framework/forms/field-sync';
import { text } from '../../shell/ask';

/**
 * No pattern is anchored, so one matching character is enough: in "A_1" the first pattern of
 * `specialChar` matches "A", while its second matches neither "_" nor ".".
 */
const types: Record<string, [value: RegExp, each: RegExp, message: string]> = {
  specialChar: [/[A-Za-z0-9 ]/, /[^_.]/, 'In-valid Director Name.'],
  dealNo: [/[0-9,]/, /[0-9,]/, 'Please enter the valid Deal Reference Number'],
  commaNumeric: [/[0-9,]/, /[0-9,]/, 'Numeric comma Only Allowed'],
  BeneSwift: [/[A-Za-z0-9,.:'+()?\- /]/, /[A-Za-z0-9,.:'+()?\- /]/, 'In-valid Character.'],
  custPortalSupported: [/[^<>;!=&]/, /[^<>;!=&]/, 'Please enter valid characters'],
};
// Runs once, when this module is first imported: until then these names aren't registered from
// here, and `text` gets each message at that moment, not when a field is checked.
for (const [name, [value, each, message]] of Object.entries(types)) vTypeRegistry.setVtype(name, value, each, text(message));
