/*
 * Joins the shares of the upload pages into one flat list, with payment files first and file lines
 * last.
 */
import type { Share } from '../share';
import { imports } from './imports';
import { library } from './library';
import { fileLines } from './lines';
import { paymentFile } from './payment-file';
import { review } from './review';
import { virtualAccounts } from './virtual-accounts';

export const uploads: Share[] = [...paymentFile, ...imports, ...library, ...review, ...virtualAccounts, ...fileLines];
