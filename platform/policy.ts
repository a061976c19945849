/**
 * What the pages may load, and where they may send anything. `bank`: the bank's address, for pages that don't come from there. The pages
 * hold this policy themselves, because in a phone no server sends them. The bank's server says the same.
 */
export const contentPolicy = (bank = ''): string =>
  [
    `default-src 'self' ${bank}`,
    "script-src 'self'",
    "style-src 'self' 'unsafe-inline'",
    `img-src 'self' data: blob: ${bank}`,
    `form-action 'self' ${bank}`,
    "base-uri 'self'",
    "object-src 'none'",
  ]
    .map((rule) => rule.trim())
    .join('; ');
