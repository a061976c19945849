/** Banks name the ways of delivery by codes or by their texts. */
export const isMail = (delivery: string): boolean => /^by.mail$/i.test(delivery);
/** The same by its code, by which lists of choices know it. */
export const deliveryCode = (delivery: string): string =>
  isMail(delivery) ? 'BY_MAIL' : /^at.bra?nch$/i.test(delivery) ? 'AT_BRNCH' : delivery;

/** By a form's field for the way of delivery: what it asks for one way only. Some forms have a panel around each of them. */
export const askedFor = {
  DELIVERY_METHOD: {
    atBranch: ['FORM_BRANCH_DELIVERY', 'COLL_BRANCH', 'AUTH_NAME', 'AUTH_ID'],
    byMail: ['FORM_MAIL_DELIVERY', 'MAILINGADDR_LBL', 'DEL_ADDR1', 'DEL_STATE', 'DEL_PINCODE', 'DEL_PH_NO'],
  },
  _delMethod: {
    atBranch: ['FORM_BRANCH_DELIVERY', 'collecBranch', 'authPerson', 'icNo'],
    byMail: [
      ...['FORM_MAIL_DELIVERY', 'delAddress1', 'delAddress2', 'Delivery_City'],
      ...['Delivery_Country', 'Delivery_Pin', 'Delivery_Telephone'],
    ],
  },
};
