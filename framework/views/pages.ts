/** The pages that a list offers around the one on show. If their number is even, one more lies behind it, or with `leansBack` before it. */
export function pagesAround(current: number, count: number, most: number, leansBack = false): number[] {
  const before = Math.floor((leansBack ? most : most - 1) / 2);
  const first = Math.max(1, Math.min(current - before, count - most + 1));
  return Array.from({ length: Math.min(most, count) }, (_, index) => first + index);
}
