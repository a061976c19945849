let password = '';

/** The bank makes a new one for each login, or none. */
export const URLhashencryption = {
  setGeneratedPassword: (generated: string): void => void (password = generated),
  getGeneratedPassword: (): string => (password === 'null' ? '' : password),
};
