import { html, render, type TemplateResult } from 'lit';
import { frameworkText } from '../core/bundles';

// What a widget shows while it has no content. All views use these, so that waiting and failing look alike everywhere.

/** In pixels, as the style sheet has it. */
export const WAITING_LINE = 36;

/** Grey lines where the rows will stand. */
export const waiting = (lines = 3): TemplateResult =>
  html` <div class="waiting-lines" role="status">
    <span class="for-readers">${frameworkText('LOADING_MSG')}</span>
    ${Array.from({ length: lines }, () => html`<i></i>`)}
  </div>`;

export const nothingHere = (message = frameworkText('NO_DATA_MSG')): TemplateResult =>
  html`<p class="nothing-here" role="status">${message}</p>`;

/** In place of a page on which nothing can be shown. */
export const noWidget = (): TemplateResult => nothingHere(frameworkText('LBL_NO_WIDGET'));

const reason = (): string =>
  navigator.onLine
    ? frameworkText('SYSERROR')
    : frameworkText('ERR_OFFLINE', 'You are offline. This will be here once you are connected again.');

/** `retry` asks the server again for this one widget: so does the browser's connection when it comes back. */
export const failed = (retry: () => void, message = reason()): TemplateResult =>
  html` <div class="widget-failed" role="alert">
    <p>${message}</p>
    <button class="retry" type="button" @click=${retry}>${frameworkText('LBL_RETRY')}</button>
  </div>`;

addEventListener('online', () => document.querySelectorAll<HTMLElement>('.widget-failed > .retry').forEach((button) => button.click()));

/** Says in a widget's place that it failed. While it is tried again, the place shows that it waits. */
export function offerRetry(place: HTMLElement, retry: () => void): void {
  const tryAgain = () => {
    render(waiting(), place);
    retry();
  };
  render(failed(tryAgain), place);
}
