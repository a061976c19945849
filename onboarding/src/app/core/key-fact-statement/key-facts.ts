/* What the statement says, as text keys in the order of the screen. */
const family = (name: string, ...facts: string[]) => facts.map((fact) => `keyFactsStatement.${name}.${fact}`);
/**
 * Puts a heading above a group of facts. The first group of terms gets the title
 * keyFactsStatement.FEES and facts such as keyFactsStatement.Fee.MONTHLY; heading and facts have
 * separate names, so both are given.
 */
const list = (title: string, facts: readonly string[]) => ({ title: `keyFactsStatement.${title}`, facts });

/**
 * Written out in full, since each feature has a picture and a title but no facts.
 */
export const features = [
  { icon: 'facts-account.svg', title: 'keyFactsStatement.Feature.ACCOUNT' },
  { icon: 'facts-card.svg', title: 'keyFactsStatement.Feature.CARD' },
  { icon: 'facts-online.svg', title: 'keyFactsStatement.Feature.ONLINE' },
  { icon: 'facts-statement.svg', title: 'keyFactsStatement.Feature.STATEMENT' },
];
export const terms = [
  list('FEES', family('Fee', 'MONTHLY', 'BALANCE', 'TRANSFERS')),
  list('ELIGIBILITY', family('Condition', 'REGISTERED', 'LICENSE', 'SIGNATORY')),
];
/**
 * An array even where it holds few groups, so that terms, usage, changes and rights share one
 * shape.
 */
export const usage = [list('PAYMENTS', family('Payment', 'CUT_OFF', 'FINAL')), list('CHEQUES', family('Cheque', 'COVER'))];
export const changes = [
  list('CHANGES', family('Change', 'NOTICE', 'DETAILS')),
  list('CLOSING', family('Closing', 'ANYTIME', 'COMPLAINTS')),
];
/**
 * Plain keys without a heading, unlike the groups around it.
 */
export const warnings = family('Warning', 'BALANCE', 'DORMANT', 'CODES');
export const rights = [list('DATA', family('Data', 'USE', 'SHARE')), list('RIGHTS', family('Right', 'COPY', 'CORRECT'))];
