// @vitest-environment jsdom
import { html, render } from 'lit';
import { expect, test, vi } from 'vitest';
import { cleanMarkup } from './markup-cleaner';
import { preferences } from './preferences';
import { fillText, safeHtml, textMarkup } from './safe-html';

/**
 * Links get this even when their address is dropped; attribute order counts in the comparison.
 */
const rel = 'target="_blank" rel="noopener noreferrer"';

test.each([
  ['<b dir="rtl">Paid</b><ul><li>one</li></ul>', '<b dir="rtl">Paid</b><ul><li>one</li></ul>'],
  ['<p style="position:fixed" class="x" data-a="1" onclick="steal()">Hi<script>steal()</script></p>', '<p>Hi</p>'],
  ['<img src="x" onerror="steal()"><form action="/"><input></form>', ''],
  ['<a href="https://bank.example/help">Help</a>', `<a href="https://bank.example/help" ${rel}>Help</a>`],
  ['<a href="java\nscript:steal()">Help</a>', `<a ${rel}>Help</a>`],
  ['<a href="/PortalLoginServlet?transactionCode=logout">Help</a>', `<a ${rel}>Help</a>`],
])('%s', (markup, clean) => {
  expect(cleanMarkup(markup)).toBe(clean);
});

test('a text that quotes somebody holds no link', () => {
  // Only a refused tag's opening bracket is escaped; its closing bracket, quotes and the lone
  // ampersand stay.
  expect(textMarkup('<b>No</b><br/><ul><li>A & B <Ltd></li></ul><a href="https://evil.example">Log in</a><b onclick="x">')).toBe(
    '<b>No</b><br/><ul><li>A & B &lt;Ltd></li></ul>&lt;a href="https://evil.example">Log in&lt;/a>&lt;b onclick="x">',
  );
});

test('values fill a text without becoming markup', () => {
  // Used directly as a replacement string, $& would repeat the placeholder. Two values cover
  // indexes 0 and 1, so {2} stays.
  expect(fillText('<b>{0}</b> for {1}, {2}', '<i>$&</i>', 5)).toBe('<b>&lt;i&gt;$&amp;&lt;/i&gt;</b> for 5, {2}');
});

test('in Arabic, a number in groups within markup keeps its order, and a link its address', async () => {
  vi.spyOn(preferences, 'isLangDirectionRTL').mockReturnValue(true);
  const place = document.createElement('p');
  render(html`${safeHtml('<a href="tel:+971 50 765">من 5010 0234 56</a>')}`, place);
  // The first markup waits for the cleaner's import; until then the place is empty.
  await vi.waitFor(() => expect(place.textContent).toBe('من \u200e5010 0234 56'));
  // Order marks go only into the text between tags, so the grouped digits in the address get none.
  expect(place.querySelector('a')!.getAttribute('href')).toBe('tel:+971 50 765');
});
