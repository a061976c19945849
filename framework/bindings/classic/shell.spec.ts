// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { PLHFR } from '../../core/registries';
import { StackFooter } from './shell';

test('what a bank has registered stands below all pages, and nothing where it has not', () => {
  document.body.innerHTML = '<footer id="FOOTER_DIV"></footer>';
  const footer = document.getElementById('FOOTER_DIV')!;
  // Nothing is registered yet, so the registry's answer holds no "<" and the footer adds nothing.
  new StackFooter({ parentElem: '#FOOTER_DIV' });
  expect(footer.textContent).toBe('');
  PLHFR.registerContent('jqui', 'footer', '<p>Call us: 800 100</p>');
  // A footer reads the registry when it is made, so the new content needs another one.
  new StackFooter({ parentElem: '#FOOTER_DIV' });
  expect(footer.innerHTML).toBe('<p>Call us: 800 100</p>');
});
