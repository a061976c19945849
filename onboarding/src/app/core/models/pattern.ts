/** What the form fields accept. Names are written in any script: the app also speaks Arabic. */
export const pattern = {
  accountNumberRegEx: /^\d{6,16}$/,
  applicationReferenceNumberRegex: /^\d{6,8}$/,
  /**
   * Companies are called “Noon!” or “2XL @ Home – Café”: any sign will do that stands in a text, beside a letter or a digit. Only what a
   * spreadsheet would take for a formula cannot begin one.
   */
  companyNameRegex: /^(?![+@-])(?=.*[\p{L}\p{N}])[\p{L}\p{M}\p{N}\p{P} +]*$/u,
  decimalRegex: /^\d+(\.\d{1,2})?$/,
  emiratesId: /^784-?\d{4}-?\d{7}-?\d$/,
  /** Some names begin with an apostrophe: ’t Hooft, ‘Abd al-Rahman. */
  formNameRegex: /^['’‘]?\p{L}[\p{L}\p{M} .'’‘-]*$/u,
  /** After the country's code +971. */
  mobileNumberRegex: /^5\d{8}$/,
  nameRegex: /^['’‘]?\p{L}[\p{L}\p{M} .,'’‘()&-]*$/u,
  /** Offices have landlines, of eight digits, or mobile phones. */
  officeNumberRegex: /^[2-9]\d{7,8}$/,
  numberOnlyRegex: /^\d+$/,
  passportRegex: /^[A-Za-z0-9]{6,12}$/,
  percentageRegex: /^(100(\.0{1,2})?|\d{1,2}(\.\d{1,2})?)$/,
  tinRegex: /^[A-Za-z0-9][A-Za-z0-9 ./-]{4,19}$/,
  titleRegEx: /^\p{L}[\p{L}\p{M} ./-]*$/u,
} as const;
