import { convertStringToDateObject } from '../../forms/formats';

/** After the keyboard has gone the page stands at its top again. Its height follows the screen by itself. */
export function resizeContentDiv(): void {
  setTimeout(() => {
    if (!document.activeElement?.matches('input, select, textarea')) scrollTo(0, 0);
  }, 100);
}

/** Closes the keyboard. */
export function focusActiveElement(): void {
  if (document.activeElement?.matches('input, select, textarea')) (document.activeElement as HTMLElement).blur();
}

/** Year, month in two digits and day of a "dd/mm/yyyy" text, or of today. The month counts from 0 when `monthInc` is false. */
export function splitDate(date: string, monthInc = true): [year: number, month: string, day: number] {
  const found = date ? convertStringToDateObject(date) : new Date();
  const value = found instanceof Date ? found : new Date(NaN);
  return [value.getFullYear(), String(value.getMonth() + (monthInc ? 1 : 0)).padStart(2, '0'), value.getDate()];
}

const pickers = new Map<string, HTMLElement>();
let activePicker: HTMLElement | undefined;

/** The date pickers that the page has built, by their input's ID. */
export const datePicker = {
  getActiveDatePicker: (): HTMLElement | undefined => activePicker,
  /** None when the picker closes. */
  setActiveDatePicker: (input?: HTMLElement): void => void (activePicker = input),
  addToArray: (input: HTMLElement): void => void pickers.set(input.id, input),
  getFromArray: (id: string): HTMLElement | undefined => pickers.get(id),
  clearArray: (): void => pickers.clear(),
  callBack: ({ input }: { input: HTMLElement }): void => input.blur(),
};

/** The context menu's panel inside a list, and the details rows around it. */
const contextPanel: { contextAppPanel?: Element; contextTree: Element[] } = { contextTree: [] };

export function performUtilityOperations(): void {
  contextPanel.contextTree = [];
  for (let row = contextPanel.contextAppPanel?.closest('.details'); row; row = row.parentElement?.closest('.details'))
    contextPanel.contextTree.push(row);
}
