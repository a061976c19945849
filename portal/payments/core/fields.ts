export * from '../../shell/fields';

/** What leaves an account, and what arrives. */
export const AMOUNTS = ['INPUT_DEBIT_AMOUNT', 'INPUT_CREDIT_AMOUNT'] as const;
