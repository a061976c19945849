import { NativeDialog } from '../platform';
import { startPage } from './page';
import { say } from './texts';

const leave = () => history.back();

async function leaveUnseen(): Promise<void> {
  await NativeDialog.alert({ message: say('This phone cannot play the film.') });
  leave();
}

await startPage();
const film = document.querySelector('video')!;
// The page has no button of its own: it closes when the film has ended.
film.addEventListener('ended', leave);
film.addEventListener('error', leaveUnseen);
if (film.error) await leaveUnseen();
