// @vitest-environment jsdom
import { html, render } from 'lit';
import { expect, test } from 'vitest';
import { printedForm } from './print-form';

// Each field covers one case: a select gives the text of its option and not the value 1, a
// currency is joined to its amount, and a field that is only read prints its static text once,
// without the list beside it. Both ways of hiding a field, the class and the attribute, keep it
// off the paper.
test('what is printed is what the user sees: chosen texts, not their codes, and nothing that is hidden', () => {
  const [form, paper] = [document.createElement('form'), document.createElement('div')];
  render(
    html` <fieldset class="form-section">
        <legend>Payment</legend>
        <div class="field">
          <label
            ><span class="field-label">Currency</span
            ><select>
              <option value="1">Euro</option>
            </select></label
          >
        </div>
        <div class="field">
          <label><span class="field-label">Amount</span><input value="12.50" /></label><span class="currency">EUR</span>
        </div>
        <div class="field reading">
          <span class="field-label">Reference</span
          ><select disabled>
            <option>R1</option></select
          ><bdi class="static-value">R1</bdi>
        </div>
        <div class="field jqm-display-hide"><span class="field-label">Paused from</span><input value="X" /></div>
        <div class="field" hidden><span class="field-label">Code</span><input value="X" /></div>
      </fieldset>
      <div class="rows">
        <table>
          <tr>
            <td>Payroll</td>
            <td><button>⋯</button></td>
          </tr>
        </table>
      </div>`,
    form,
  );
  render(printedForm(form), paper);
  // Payroll comes twice because the search also finds rows of nested tables: first the row that
  // wraps the copied table, then the table's own row, whose second cell is empty without its
  // button.
  expect([...paper.querySelectorAll('tr')].map((row) => [...row.children].map(({ textContent }) => textContent.trim()))).toEqual([
    ['Payment'],
    ['Currency', 'Euro'],
    ['Amount', '12.50 EUR'],
    ['Reference', 'R1'],
    ['Payroll'],
    ['Payroll', ''],
  ]);
});
