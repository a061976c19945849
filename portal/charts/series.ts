import { formatValueByType } from '../../framework/forms/formats';
import { getNeededWidthNoEl } from '../../framework/forms/text-width';

function readNumbers(values: unknown): number[] {
  if (!Array.isArray(values)) throw new Error('Data must be an array');
  return values.map((value: unknown, index) => {
    if (typeof value !== 'number') throw new Error(`Non-numeric value ${String(value)} at ${index}`);
    return value;
  });
}

/** One series of numbers, or several: the first member says which. */
export function readSeries(data: unknown): number[][] {
  if (!Array.isArray(data)) throw new Error('Data must be an array, or an array of arrays');
  const hasSeveral = Array.isArray(data[0]);
  data.forEach((member: unknown, index) => {
    if (hasSeveral ? !Array.isArray(member) : typeof member !== 'number')
      throw new Error(`Unexpected data type ${typeof member} at ${index}`);
  });
  if (!data.length) return [];
  return hasSeveral ? data.map(readNumbers) : [readNumbers(data)];
}

/** How the values of each axis are written. */
interface AxisTypes {
  X_COLUMN_DATA_TYPE?: readonly string[];
  Y_COLUMN_DATA_TYPE?: readonly string[];
}

const widthOf = (value: unknown, type?: string): number => getNeededWidthNoEl(String(formatValueByType(value, type) ?? ''));
const usualMargin = 30;

/** The width in pixels that the bars need for the texts below and beside them. */
export function barGraphWidth(
  labels: readonly string[],
  series: readonly (readonly number[])[],
  margin?: number,
  types: AxisTypes = {},
): number {
  const largest = series.flat().reduce((one, other) => Math.max(one, other), -Infinity);
  const widest =
    Math.max(widthOf(largest, types.X_COLUMN_DATA_TYPE?.[0]), widthOf(labels[0], types.Y_COLUMN_DATA_TYPE?.[0])) + (margin || usualMargin);
  return (widest <= 50 ? 70 : widest) * (series.length + 1);
}

/** The width that a line needs for its texts. The last one counts twice: it is centred on its point. */
export function lineGraphWidth(values: readonly number[], margin?: number, types: AxisTypes = {}): number {
  const widths = values.map((value) => widthOf(value, types.X_COLUMN_DATA_TYPE?.[0]) + (margin || usualMargin));
  return widths.reduce((sum, width) => sum + width, widths.at(-1) ?? 0);
}
