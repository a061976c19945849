import { byId, startPage } from './page';

const redirect = () => location.replace('index.html');

// It still speaks to whoever was logged in.
await startPage(sessionStorage.getItem('portalLanguage') ?? undefined);
byId('close').addEventListener('click', redirect);
