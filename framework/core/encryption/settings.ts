/** Values belong to the deployment, which sets them before the page's first request. */
export const VyrCryptProp = {
  /** Off, every operation hands its input back or does nothing. */
  needEncryption: false,
  /** The agreed session key as hexadecimal text, empty until a handshake has succeeded. */
  key: '',
  /** Bits of the session key. */
  KeyLength: 128,
  /** The public-key servlet for pages outside the phone app. */
  pubKeyURL: 'GetPublicKey',
};
