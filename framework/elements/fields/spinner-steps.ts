export interface CountRange {
  lowest: number;
  highest: number;
}

const startOf = (text: string, { lowest }: CountRange): number => {
  const start = text === '' ? lowest : Number(text);
  return Number.isNaN(start) ? 1 : start;
};
const within = (count: number, { lowest, highest }: CountRange): number | undefined =>
  count >= lowest && count <= highest ? count : undefined;

/** The next number, or nothing at the end of the range. From outside, the way up leads to the range's nearest end. */
export function countUp(text: string, range: CountRange): number | undefined {
  const start = startOf(text, range);
  if (start < range.lowest) return range.lowest;
  return start > range.highest ? range.highest : within(start + 1, range);
}

/** From outside the range there is no way down. */
export function countDown(text: string, range: CountRange): number | undefined {
  const start = startOf(text, range);
  return within(start, range) === undefined ? undefined : within(start - 1, range);
}
