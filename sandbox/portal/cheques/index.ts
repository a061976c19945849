/*
 * Joins the shares of the cheque modules in this folder into one flat array for the rest of the
 * portal.
 */
import type { Share } from '../share';
import { chequeBook } from './book';
import { drafts } from './drafts';
import { chequeLists } from './lists';
import { positivePay } from './positive-pay';
import { chequePrint } from './print';
import { stopCheque } from './stop';

export const cheques: Share[] = [...chequeBook, ...drafts, ...stopCheque, ...chequePrint, ...positivePay, ...chequeLists];
