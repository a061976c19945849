/** "05 Mar 2024", in every language. It stands alone because the first screen should not load a date library for it. */
export function showDate(date: Date): string {
  const [, month, day, year] = date.toDateString().split(' ');
  return `${day} ${month} ${year}`;
}
