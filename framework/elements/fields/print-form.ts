import { html, type TemplateResult } from 'lit';
import { keepTogether } from '../../forms/formats';

/** What a control shows to people. */
function shownIn(control: Element): string {
  if (control instanceof HTMLSelectElement) return control.selectedOptions[0]?.textContent ?? '';
  if (control instanceof HTMLInputElement && ['checkbox', 'radio'].includes(control.type))
    return control.checked ? (control.closest('label')?.textContent ?? '') : '';
  // A field's currency stands beside it as a text.
  return control instanceof HTMLInputElement || control instanceof HTMLTextAreaElement ? control.value : (control.textContent ?? '');
}

const isShown = (element: Element): boolean => !element.closest('[hidden], .jqm-display-hide');

function row(field: Element): TemplateResult | '' {
  const label = field.querySelector('.field-label')?.textContent.trim() ?? '';
  // A choice that is only read keeps its list beside the text.
  const isRead = field.querySelector('.static-value');
  const controls = field.querySelectorAll(
    `${isRead ? '.static-value' : 'select, textarea, input:not([type=hidden], [type=file], [type=password])'}, .currency`,
  );
  const value = [...controls]
    .map((control) => shownIn(control).trim())
    .filter(Boolean)
    .join(' ');
  return label || value
    ? html`<tr>
        <th>${label}</th>
        <td><bdi>${keepTogether(value)}</bdi></td>
      </tr>`
    : '';
}

/** Drawings that are printed as they are. With the last class, a form's rules mark drawings of their own. */
const ownDrawings = 'table, .org-chart, .for-paper';

/** Such a drawing, without what only works on the screen. */
function drawn(part: Element): TemplateResult {
  const copy = part.cloneNode(true) as Element;
  const [controls, copies] = [part, copy].map((each) => [...each.querySelectorAll('input, select')]);
  for (const [index, control] of copies.entries()) control.replaceWith(shownIn(controls[index]));
  for (const button of part.matches('table') ? copy.querySelectorAll('button') : []) button.remove();
  return html`<tr>
    <td colspan="2">${copy}</td>
  </tr>`;
}

/** What stands in the form, in its order, with the titles of its sections. */
export function printedForm(form: Element): TemplateResult {
  const lines = [...form.querySelectorAll('.form-section > legend, .field, .rows > table, .org-chart, .for-paper')].filter(isShown);
  return html`<table>
    ${lines.map((line) =>
      line.matches('legend')
        ? html`<tr>
            <th colspan="2"><h2>${line.textContent}</h2></th>
          </tr>`
        : line.matches(ownDrawings)
          ? drawn(line)
          : row(line),
    )}
  </table>`;
}
