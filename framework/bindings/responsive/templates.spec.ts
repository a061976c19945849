// @vitest-environment jsdom
import { readFile } from 'node:fs/promises';
import { expect, test, vi } from 'vitest';
import { loadTemplates, tmplLayer } from './templates';

// The loader's relative addresses are read from templates/public on disk. A missing file rejects
// here as a read error, and never gives a reply whose ok is false.
vi.stubGlobal('fetch', async (address: string) => new Response(await readFile(`templates/public/${address}`, 'utf8')));

const row = (index: number, rowValue: string) => ({ index, cells: [{ key: `NAME|${index}`, colKey: 'NAME', rowValue }] });

test('a list is drawn with the marks that its events are found by, and nobody’s text becomes markup', async () => {
  await loadTemplates();
  const helpers = {
    'pelmor-sorting': () => 'ascending',
    'pelmor-paging': (current: number, link: unknown) => (link === current ? 'active' : ''),
    'pelmor-context-icon': () => '<button>?</button>',
  };
  // The layer copies the loaded files into its engine when it is made, so loadTemplates must have
  // finished by now.
  const layer = new tmplLayer('listViewTmpl', helpers);
  const place = document.createElement('div');
  layer.tmplOpts = {
    headerCols: [{ COL_ID: 'NAME', LIST_DATA: 'Name <b>x</b><script>alert()</script>', TH_INDEX: 0 }],
    context: 'MENU',
    rows: [row(0, '<img src=x onerror=alert()>'), row(1, 'Payroll')],
    pagingRecords: { from: 1, to: 2, total: 6 },
    currentPage: 2,
    pagination: [1, 2, 3],
  };
  layer.draw(place);
  // Escaped markup is parsed back into plain text, so textContent equals the raw value while no
  // img element exists.
  expect(place.querySelector('[data-item-data="NAME|0"]')?.textContent).toBe('<img src=x onerror=alert()>');
  expect(place.querySelector('script, img')).toBeNull();
  expect(place.querySelector('[data-column-linked="NAME"]')?.getAttribute('aria-sort')).toBe('ascending');
  expect(place.querySelector('[record_curr="1"] [data-column="paging-action"] button')).not.toBeNull();
  expect(place.querySelector('.pagination .active')?.textContent?.trim()).toBe('2');

  document.body.append(place);
  // Only an element in the document can hold the focus, hence the append first. The redraw
  // replaces this button, and its successor is found by tag, label and cell key.
  place.querySelector<HTMLElement>('[data-action="sort"]')!.focus();
  layer.draw(place);
  expect(document.activeElement?.getAttribute('data-action')).toBe('sort');

  // A row has come in above the one whose menu has the focus.
  place.querySelector<HTMLElement>('[record_curr="1"] [data-column="paging-action"] button')!.focus();
  layer.tmplOpts.rows = [row(0, 'New'), row(1, 'Operating account'), row(2, 'Payroll')];
  // Payroll moves from index 1 to 2, so its old key NAME|1 must be read as NAME|2 to match the new
  // row.
  layer.draw(place, undefined, (key) => (key === 'NAME|1' ? 'NAME|2' : key));
  expect(document.activeElement?.closest('tr')?.textContent).toContain('Payroll');
});
