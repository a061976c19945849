/*
 * Checks how `getLocation` splits an address, above all what stands in for absent parts, and which
 * texts it refuses.
 */
import { expect, test } from 'vitest';
import { getLocation } from './hybrid-config';

test.each([
  ['https://bank.example:8443/vyr/a?b=1#c', ['https:', 'bank.example:8443', 'bank.example', 8443, '/vyr/a', '?b=1', '#c']],
  ['https://bank.example', ['https:', 'bank.example', 'bank.example', NaN, '', '', '']],
])('%s falls into its parts', (href, parts) => {
  const { protocol, host, hostname, port, pathname, search, hash } = getLocation(href)!;
  expect([protocol, host, hostname, port, pathname, search, hash]).toEqual(parts);
});

// The first has a scheme other than http or https, the second has none.
test.each(['ftp://bank.example/', 'bank.example/vyr'])('%s is no address of a server', (text) => {
  expect(getLocation(text)).toBeNull();
});
