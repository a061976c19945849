/*
 * Joins the card shares into one array; this `cards` holds shares, unlike the card data in
 * ledger.ts.
 */
import type { Share } from '../share';
import { otherCards } from './other-card';
import { cardPayment } from './payment';
import { prepaidCardShares } from './prepaid';
import { statementCycles } from './statement-cycles';

export const cards: Share[] = [...cardPayment, ...prepaidCardShares, ...otherCards, ...statementCycles];
