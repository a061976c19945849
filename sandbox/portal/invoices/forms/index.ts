/*
 * Joins the forms and containers of invoices, orders, decisions, payments and read-only pages into
 * one list.
 */
import type { Share } from '../../share';
import { decisions } from './decisions';
import { details } from './details';
import { writtenInvoices } from './invoices';
import { writtenOrders } from './orders';
import { payments } from './payments';

export const invoiceForms: Share[] = [...writtenInvoices, ...writtenOrders, ...decisions, ...payments, ...details];
