import { html } from 'lit';
import { openPanel } from './dialog';

/** Shows a page of the bank over the workspace. Nothing in it runs. */
export function openPage(address: string, label: string): void {
  openPanel({ kind: 'page', label, content: html`<iframe class="bank-page" src=${address} title=${label} sandbox></iframe>` });
}
