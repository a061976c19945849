import { byId, startPage } from './page';

await startPage();
byId('close').addEventListener('click', () => history.back());
