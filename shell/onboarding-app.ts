import { byId } from './page';

/** What the onboarding app opens with, by the button that leads there. */
const screens = { applyforcorvexa: '3', resume: '1' };

/** The way to the app for companies that have no account yet, on each page that a new phone may begin with. */
export function offerOnboarding(): void {
  for (const [button, screen] of Object.entries(screens)) {
    byId(button).addEventListener('click', () => {
      localStorage.setItem('navigateToBBD', screen);
      location.assign('onboarding/');
    });
  }
}
