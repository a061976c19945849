/** How long a person waits, in milliseconds, before a page without content says that the bank is silent and offers another try. */
export const longestSilence = 20_000;
