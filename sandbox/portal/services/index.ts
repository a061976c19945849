/*
 * Joins the shares of the neighbouring service modules into one flat list, in the order in which
 * they are spread.
 */
import type { Share } from '../share';
import { alias } from './alias';
import { cardRequest } from './card-request';
import { anyLoan } from './any-loan';
import { loans } from './loans';
import { overdraft } from './overdraft';
import { statements } from './statements';
import { watch } from './watch';

export const services: Share[] = [...alias, ...overdraft, ...cardRequest, ...loans, ...anyLoan, ...statements, ...watch];
