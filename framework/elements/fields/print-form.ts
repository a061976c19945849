import { html, type TemplateResult } from 'lit';

/** What a control shows to people. */
function shownIn(control: Element): string {
  if (control instanceof HTMLSelectElement) return control.selectedOptions[0]?.textContent ?? '';
  if (control instanceof HTMLInputElement && ['checkbox', 'radio'].includes(control.type)) return control.checked ? (control.closest('label')?.textContent ?? '') : '';
  // A field's currency stands beside it as a text.
  return control instanceof HTMLInputElement || control instanceof HTMLTextAreaElement ? control.value : (control.textContent ?? '');
}

const isShown = (element: Element): boolean => !element.closest('[hidden]');

function row(field: Element): TemplateResult | '' {
  const label = field.querySelector('.field-label')?.textContent.trim() ?? '';
  const controls = field.querySelectorAll('select, textarea, input:not([type=hidden], [type=file], [type=password]), .static-value, .currency');
  const value = [...controls].map((control) => shownIn(control).trim()).filter(Boolean).join(' ');
  return label || value ? html`<tr><th>${label}</th><td><bdi>${value}</bdi></td></tr>` : '';
}

/** What stands in the form, in its order, with the titles of its sections. */
export function printedForm(form: Element): TemplateResult {
  const lines = [...form.querySelectorAll('.form-section > legend, .field')].filter(isShown);
  return html`<table>${lines.map((line) => (line.matches('legend') ? html`<tr><th colspan="2"><h2>${line.textContent}</h2></th></tr>` : row(line)))}</table>`;
}
