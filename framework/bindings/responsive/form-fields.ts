// The fields of a form that a template has drawn, by their item IDs.

type Control = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

const isTick = (control: Control): control is HTMLInputElement => ['radio', 'checkbox'].includes(control.type);

/** The controls of an item: several for a group of radio buttons. */
export const findField = (form: HTMLElement, itemId: string): Control[] =>
  [...form.querySelectorAll<Control>('[item_id]')].filter((control) => control.getAttribute('item_id') === itemId);

/** What is filled in. A box without its tick says nothing. */
export function readModel(form: HTMLElement): Record<string, string> {
  const inputs = [...form.querySelectorAll<Control>('[data-input="true"]')].filter((control) => !isTick(control) || control.checked);
  return Object.fromEntries(inputs.map((control) => [control.getAttribute('item_id') ?? '', control.value]));
}

export function writeField(form: HTMLElement, itemId: string, value: string): void {
  for (const control of findField(form, itemId)) {
    if (!isTick(control)) control.value = value;
    else if (control.type === 'radio' || control.getAttribute('value')) control.checked = control.value === value;
    else {
      control.checked = value === 'Y';
      if (control.checked) control.setAttribute('value', 'Y');
    }
  }
}

/** Other choices for a list; none of them is chosen. */
export function fillChoices(form: HTMLElement, itemId: string, labels: readonly string[], values: readonly string[]): void {
  for (const control of findField(form, itemId)) {
    if (!(control instanceof HTMLSelectElement)) continue;
    control.replaceChildren(...values.map((value, index) => new Option(labels[index], value)));
    control.value = '';
  }
}
