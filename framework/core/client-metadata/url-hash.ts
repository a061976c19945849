let password = '';

/** Holds a password that the bank makes for each login. Some banks make none. */
export const URLhashencryption = {
  setGeneratedPassword: (generated: string): void => void (password = generated),
  getGeneratedPassword: (): string => (password === 'null' ? '' : password),
};
