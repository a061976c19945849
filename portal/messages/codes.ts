// The codes of requests about messages.
import { ajaxPiggyback } from '../../framework/core/piggyback';
import type { Params } from '../../framework/binding';
import type { Codes } from '../shell/ask';

const all = { product: 'CUSER', subProduct: 'CUSER', isUnlisted: true } as const;
export const alertCodes: Codes = { ...all, function: 'VSBLTY', page: 'ALERTSUMMARY_LIST_VIEW' };
export const mailCodes: Codes = { ...all, function: 'MBIO_01', page: 'MAIL_SENT' };

/** Parameters for requests that the user hasn't asked for: they show no loading indicator, and cause no check for new alerts. */
export const quietly = (more: Params = {}): Params => ajaxPiggyback.generatePiggybackRequest({ __LISTVIEW_REQUEST: 'Y', ...more });
