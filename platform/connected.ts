import { Network } from '@capacitor/network';
import { soon } from './soon';

/** A phone that doesn't say whether it is connected may well be. */
export const isConnected = async (): Promise<boolean> =>
  (await soon<{ connected: boolean }>(Network.getStatus(), { connected: true })).connected;
