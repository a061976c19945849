// At a desk, saves a provider's service where the bank describes no form for that.
import { text } from '../shell/ask';
import { item, needed, readOnly } from '../shell/items';
import { sending } from '../shell/bars';
import { usualWindow } from '../shell/window';
import { billers } from '.';

/**
 * Describes the window of one form as soon as the module is imported, with a single id serving as
 * form, container and label key.
 */
const WINDOW = 'BILLER_INITIATE';
/**
 * Both combos share these settings, and "as const" keeps 'Y' a literal type instead of string.
 */
const offered = { ...needed, includeSelectInd: 'Y' } as const;

usualWindow({
  formId: WINDOW,
  title: text(`LBL_${WINDOW}`, WINDOW),
  items: [
    item('TEXT', 'PAYEE_NICKNAME', { ...needed, maxLength: 35 }),
    item('COMBO', 'UTILITY_PROVIDER_NAME', offered),
    item('COMBO', 'UTILITY_TYPE', offered),
    ...readOnly('SERVICE_DESCRIPTION'),
    item('TEXT', 'UTILITY_ACC_NUMBER', { ...needed, maxLength: 32 }),
  ],
  containers: { [WINDOW]: { SUBMIT: sending(WINDOW, billers), CLEAR: {}, CANCEL: {} } },
});
