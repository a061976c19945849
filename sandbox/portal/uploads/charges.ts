import { words, type Words } from '../words';

/** What a file with so many payments costs, in euro cents. */
export const chargesFor = (payments: number): [name: Words, cents: number][] => [
  [words('The file', 'الملف'), 5_00],
  [words('Its payments', 'المدفوعات'), payments * 2],
  [words('Confirmation by message', 'التأكيد برسالة'), 10],
];
export const sumOf = (charges: ReturnType<typeof chargesFor>): number => charges.reduce((sum, [, cents]) => sum + cents, 0);
