/*
 * Draws the inputs for a column's filter conditions and reads them back as the values that the
 * bank gets. The two directions meet in the markup: an input's name is the condition's type, by
 * which readInputs finds it, and its data-kind picks the reader. The writers turn stored values
 * into what the user sees, and the readers turn typed text back. An entry that can't be read is
 * marked at its field and makes the whole condition undefined.
 */
import { html, type TemplateResult } from 'lit';
import { digitsAsStored, latinDigits } from '../../../../platform/numbers';
import { frameworkText } from '../../../core/bundles';
import { isDate } from '../../../core/vyr';
import { openCalendar } from '../../../elements/fields/calendar';
import { icon } from '../../../elements/icons';
import { DateLimits } from '../../../forms/date-rules';
import { convertDateValueToUserPreferedFmt, convertStringToDateObject, formatNumber, readAmount, readDate } from '../../../forms/formats';
import { choicesOf, type Column } from '../../../views/columns';
import { enteredFor, type Condition, type Filter, type Operand } from '../../../views/filters';

/**
 * Whole numbers from 1 to 9999, without a leading zero: '30' passes, '0' and '030' don't.
 */
const isCount = /^[1-9]\d{0,3}$/;

/** The value that the bank gets; nothing for what can't be read. */
const readers: Partial<Record<Operand | 'count', (typed: string) => string | undefined>> = {
  text: digitsAsStored,
  date: readDate,
  number: (typed) => readAmount(typed, true),
  count: (typed) => (isCount.test(latinDigits(typed.trim())) ? latinDigits(typed.trim()) : undefined),
};
/**
 * Kinds without a writer, such as text and count, are shown as they are stored.
 */
const writers: Partial<Record<Operand | 'count', (value: string) => string>> = {
  date: convertDateValueToUserPreferedFmt,
  // All of its digits: a filter for 0.125 must not read as one for 0.12.
  number: formatNumber,
};
/** A condition's value as the user reads it. */
export const writeInput = (kind: Operand | 'count', value: string): string => value && (writers[kind]?.(value) ?? value);

async function showCalendar(button: HTMLElement, title: string): Promise<void> {
  // This module also sets how a calendar opens in this binding.
  await import('../fields');
  // Relies on the markup of typedInput, where the button directly follows its input.
  const input = button.previousElementSibling as HTMLInputElement;
  // What can't be read as a date opens the calendar without a chosen day.
  const value = convertStringToDateObject(readDate(input.value) ?? '');
  void openCalendar(button.parentElement!, {
    title,
    value: isDate(value) ? value : undefined,
    limits: new DateLimits(),
    // Setting the value from code fires no input event, so the earlier error has to be cleared
    // here as well.
    choose: (date) => {
      input.value = convertDateValueToUserPreferedFmt(date);
      input.setCustomValidity('');
    },
    closed: () => button.focus(),
  });
}

const tick = (type: 'checkbox' | 'radio', name: string, value: string, text: string, isOn: boolean) =>
  html`<label><input type=${type} name=${name} value=${value} ?checked=${isOn} />${text}</label>`;

function typedInput(kind: Operand | 'count', name: string, label: string, value: string): TemplateResult {
  const input = html` <input
    type="text"
    name=${name}
    data-kind=${kind}
    aria-label=${label}
    autocomplete="off"
    dir=${kind === 'text' ? 'auto' : 'ltr'}
    inputmode=${{ number: 'decimal', count: 'numeric', date: 'numeric' }[kind as string] ?? 'text'}
    placeholder=${kind === 'date' ? '__/__/____' : ''}
    .value=${writeInput(kind, value)}
    @input=${({ target }: Event) => (target as HTMLInputElement).setCustomValidity('')}
  />`;
  if (kind !== 'date') return input;
  return html`<span class="filter-date"
    >${input}<button
      type="button"
      aria-label="${frameworkText('LBL_SELECT')} ${label}"
      @click=${({ currentTarget }: Event) => void showCalendar(currentTarget as HTMLElement, label)}
    >
      ${icon('calendar')}
    </button></span
  >`;
}

/** What the user fills in for one condition, with what holds now. */
export function conditionInputs(column: Column, condition: Condition, filter?: Filter): TemplateResult {
  const { type, operands, label } = condition;
  const entered = filter ? enteredFor(condition, filter) : [];
  const title = `${column.LIST_DATA} ${frameworkText(label)}`;
  // Inputs of one condition share a name and are told apart by their order, so the second operand
  // shows the second entered value.
  const inputs = operands.map((operand, index) => {
    if (operand === 'list') return choicesOf(column).map(([value, name]) => tick('checkbox', type, value, name, entered.includes(value)));
    if (operand === 'yes') return html`<input type="checkbox" name=${type} value="Y" aria-label=${title} ?checked=${entered[0] === 'Y'} />`;
    if (operand === 'choice')
      return [
        ['true', 'LBL_YES'],
        ['false', 'LBL_NO'],
      ].map(([value, key]) => tick('radio', type, value, frameworkText(key), entered[0] === value));
    // The type decides before the operand does: a 'last_n_' condition takes a count, whatever its
    // operand is called.
    return typedInput(type.startsWith('last_n_') ? 'count' : operand, type, title, entered[index] ?? '');
  });
  return html`<fieldset>
    <legend>${frameworkText(label)}</legend>
    ${inputs}
  </fieldset>`;
}

/** What was typed, as the bank gets it; nothing for what can't be read, and then the user sees so. */
export function readInput(input: HTMLInputElement): string | undefined {
  const typed = input.value.trim();
  // An empty field skips the reader and comes back as an empty string, which counts as read.
  const read = typed && readers[input.dataset.kind as Operand];
  const value = read ? read(typed) : typed;
  if (value !== undefined) return value;
  input.setCustomValidity(frameworkText('ERR_INVALID_FIELD'));
  input.reportValidity();
  return undefined;
}

/** What was entered for a condition; nothing when some of it can't be read. */
export function readInputs(form: HTMLElement, { type }: Condition): string[] | undefined {
  // Found in document order, the order in which conditionInputs drew them.
  const inputs = [...form.querySelectorAll<HTMLInputElement>(`input[name="${type}"]`)];
  const values: string[] = [];
  for (const input of inputs) {
    if (['checkbox', 'radio'].includes(input.type)) {
      // A box that isn't ticked adds nothing, while an empty text field adds an empty string. So
      // two fields of which only the second holds 5 give ['', '5'], and the 5 keeps its position.
      if (input.checked) values.push(input.value);
      continue;
    }
    const value = readInput(input);
    if (value === undefined) return undefined;
    values.push(value);
  }
  return values;
}
