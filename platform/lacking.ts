import type * as Phone from './plugins';

// A browser has no key store, no sensors and no watch. A page that asks for them gets nothing, and nothing is kept.
const nothing = async () => {};
const silent = { addListener: async () => ({ remove: nothing }) };

export const secrets: Phone.SecureStorage = { get: async () => ({ value: null }), set: nothing };
export const files: Phone.Files = { append: nothing, read: async () => ({ text: '' }), remove: nothing };
export const mail: Phone.Mail = { isAvailable: async () => ({ available: false }), open: nothing };
export const fingerprint: Phone.Fingerprint = {
  isSupported: async () => ({ supported: false }),
  verify: async () => {
    throw new Error('A browser recognises nobody.');
  },
};
export const shake: Phone.Shake = silent;
export const watch: Phone.Watch = { ...silent, send: nothing };
export const push: Phone.Push = { ...silent, register: nothing, getLaunchMessage: async () => ({}) };
