/** Day first, with "/", "-" or blanks between, to year first: "15/05/1991" gives "1991-05-15". */
export function isNFCDateTransform(date: string): string {
  const separator = ['/', '-'].find((mark) => date.includes(mark)) ?? ' ';
  const [day = '', month = '', year = ''] = date.split(separator);
  return [year, month, day].join('-');
}
