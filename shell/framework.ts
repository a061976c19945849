const key = 'framework';

/** The view binding that the bank will most likely name after the login: the same as last time, or what browsers like this one get. */
export const likelyFramework = (): string => localStorage.getItem(key) ?? (/Mobi|Android/.test(navigator.userAgent) ? 'jqm' : 'ext');

export const rememberFramework = (code: string): void => localStorage.setItem(key, code);
