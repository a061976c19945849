import { html, render } from 'lit';
import { logOut } from './log-out';
import { say } from './texts';

/** The home page until the bank has sent what belongs there. A prompt answer never lets it be seen. */
export const showWaiting = (): unknown =>
  render(html`<p class="waiting" role="status">${say('Please wait...')}</p>`, document.querySelector('main')!);

/** The home page when the bank sends nothing to fill it with. */
export function showNoMetadata(askAgain: () => void): void {
  const content = html`
    <section class="card">
      <h1>${say('The bank does not answer')}</h1>
      <p role="alert">${say('You are still logged in. Check your connection and try again.')}</p>
      <button class="primary" @click=${askAgain}>${say('Try again')}</button>
      <button class="quiet" @click=${logOut}>${say('Log out')}</button>
    </section>
  `;
  // Where the failure has ended the login, nothing is left of the page.
  const main = document.querySelector('main');
  if (main) render(content, main);
}
