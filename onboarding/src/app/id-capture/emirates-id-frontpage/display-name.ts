const names: Record<string, string> = {
  'DocumentSubmission.TRADE_LICENSE': 'Trade License',
  'DocumentSubmission.EMIRATES_ID': 'Emirates ID',
  'DocumentSubmission.PASSPORT': 'Passport(s)',
};

/** A document's name as the bank's staff know it, whatever language the applicant reads. */
export const getCorrectValue = (documentName: string): string => names[documentName] ?? documentName;
