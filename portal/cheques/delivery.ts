/** Banks name the ways of delivery by codes or by their texts. */
export const isMail = (delivery: string): boolean => /^by.mail$/i.test(delivery);
