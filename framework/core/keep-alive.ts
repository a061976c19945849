import { ajax } from './request';

/** Tells the bank that the user is still there, so that it doesn't end the login. The rest of the page stays usable. */
export const sendActiveToken = (): unknown =>
  ajax({
    params: {
      INPUT_ACTION: 'ACTIVE_TOKEN',
      PAGE_CODE_TYPE: 'USER_PREF_CODE',
      PRODUCT_NAME: 'PELMOR',
      INPUT_PRODUCT: 'PELMOR',
      INPUT_SUB_PRODUCT: 'PELMOR',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      __LISTVIEW_REQUEST: 'Y',
    },
  });
