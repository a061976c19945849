/** Pictures by type; what the bank may ask for one day gets a plain sheet. */
const icons: Record<string, string> = {
  PP: 'document-passport.svg',
  PP2: 'document-passport.svg',
  RESIDENCE_VISA: 'document-passport.svg',
  EMIRATES_ID: 'document-card.svg',
  PHOTO: 'document-photo.svg',
  ADDRESS_PROOF: 'document-address.svg',
  COMPANY_ADDRESS: 'document-address.svg',
};

export const iconOf = (type: string): string => icons[type] ?? 'document-sheet.svg';
