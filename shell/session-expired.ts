import { byId, startPage } from './page';

const redirect = () => location.replace('index.html');

await startPage();
byId('close').addEventListener('click', redirect);
