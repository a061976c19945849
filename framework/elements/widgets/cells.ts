import { html, type TemplateResult } from 'lit';
import type { Row } from '../../binding';
import { keepTogether } from '../../forms/formats';
import { namesAccount, numberLength } from '../account-numbers';
import { formatCell, type Cell, type Column } from '../../views/columns';

const isArabic = /[\u0590-\u08ff]/;

/** More letters than these don't fit beside another column of a phone. */
const shortNumber = 13;

const number = (text: string): TemplateResult => {
  const length = numberLength(text);
  return length
    ? html`<bdi dir="ltr" class="whole ${length > shortNumber ? 'long' : ''}" style="--length: ${length}">${text}</bdi>`
    : html`<bdi dir="ltr" class=${namesAccount(text) ? 'named' : ''}>${keepTogether(text)}</bdi>`;
};

/** An amount or a number of an account reads from left to right, also in the middle of Arabic text. */
export const drawCell = ({ kind, text, currency, isCurrencyFirst, isTicked }: Cell): TemplateResult | string => {
  if (kind === 'check') return html`<span role="img" aria-label=${text}>${isTicked ? '☑' : '☐'}</span>`;
  if (kind === 'text') return /\d/.test(text) && !isArabic.test(text) ? number(text) : keepTogether(text);
  const code = currency ? html`<small>${currency}</small>` : '';
  return html`<bdi dir="ltr" class=${kind}>${isCurrencyFirst ? html`${code} ${text}` : html`${text} ${code}`}</bdi>`;
};

export const cell = (column: Column, row: Row): TemplateResult | string => drawCell(formatCell(column, row));
