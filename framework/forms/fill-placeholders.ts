import { keepOrder } from '../core/reading-order';

/** Replaces {0}, {1} and so on, for a text that is shown as plain text. A placeholder without a value stays. */
export const fillPlaceholders = (template: string, ...values: (string | number)[]): string =>
  template.replace(/\{\s*(\d+)\s*\}/g, (placeholder, position) => keepOrder(String(values[position] ?? placeholder)));
