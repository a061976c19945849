import { database } from '../database';

const stores = ['secrets', 'files', 'mail', 'watch'] as const;
export type StoreName = (typeof stores)[number];

/** One step in the database that stands for the phone's own memory. */
export const inStore = database('device', stores);
