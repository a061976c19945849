/*
 * Readies the contact page: the mail link gets the support address, one button sends the support
 * logs and another shows the about page.
 */
import { pelmorHybridUtil } from '../framework/core/hybrid-config';
import { soon } from '../platform';
import './information';
import { byId } from './page';
import { loadPelmorFileLogObj, sendLogs, showAboutPage } from './support-log';

byId<HTMLAnchorElement>('mail').href = `mailto:${pelmorHybridUtil.getSupportMailId()}`;
byId('sendLogs').addEventListener('click', () => void sendLogs());
byId('about').addEventListener('click', () => showAboutPage());
await soon(loadPelmorFileLogObj(), undefined);
