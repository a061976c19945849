export { appContainer } from './app-container';
export { entitlement } from './entitlement';
export { globalCurrency } from './global-currency';
export { jsFilesLoader } from './script-sets';
export { getNotesDtl } from './notes';
export { prask, type SearchItem } from './prask';
