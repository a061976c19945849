import { offerOnboarding } from './onboarding-app';
import { byId, startPage } from './page';

function register(): void {
  localStorage.setItem('isWalkThroughEnabled', 'N');
  location.assign('register.html');
}

await startPage();
byId('next').addEventListener('click', register);
offerOnboarding();
