/**
 * What the pages may load, and where they may send anything. `bank` is its address where the pages don't come from there. They hold it
 * themselves, for in a phone no server answers with them; the bank's server says the same.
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
