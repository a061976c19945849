// The terms of a product, as the bank publishes them.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { publishedPage } from '../../framework/core/published';
import { text } from './ask';

/** Names a page by the codes that are known. */
export const termsPage = (...codes: (string | undefined)[]): string =>
  `${['TC', ...codes.filter((code) => code !== undefined && code !== '')].map((code) => encodeURIComponent(code!)).join('_')}.htm`;

/**
 * Measured at each call, so the size fits the current screen: 1920 by 1040 available pixels give a
 * window of 1720 by 940.
 */
const features = (): string =>
  [
    'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=yes,resizable=yes,border=thin,top=150,left=130',
    `width=${screen.availWidth - 200}`,
    `height=${screen.availHeight - 100}`,
  ].join(',');

/**
 * The fallback always uses the same window name, so terms opened later replace those in a window
 * that is still open.
 */
function show(address: string): void {
  const { openPage } = binding();
  if (openPage) openPage(address, text('LBL_TERMS_AND_CONDITIONS', TRB.COMMON));
  else window.open(address, 'termandconditionswin', features());
}

/**
 * The order of the codes is part of the page's name. Nothing opens until `publishedPage` has
 * settled on an address.
 */
export async function launchTermsAndConditions(
  product?: string,
  subProduct?: string,
  functionCode?: string,
  country?: string,
): Promise<void> {
  show(await publishedPage('TermsAndConditions', termsPage(product, subProduct, functionCode, country)));
}
