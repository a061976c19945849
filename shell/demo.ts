import { startPage } from './page';

await startPage();
// The page has no button of its own: it closes when the film has ended.
document.querySelector('video')!.addEventListener('ended', () => history.back());
