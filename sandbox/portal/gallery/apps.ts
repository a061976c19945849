/*
 * Describes a strip of apps, lets a user remove some of them, and defines the form behind one. The
 * removed ids are kept on the user, and `appContainersOf` works out the strip from them at each
 * call, so the fixed list of apps is never changed.
 */
import { container, form } from '../build';
import { effects, seenTo } from '../effects';
import type { User } from '../ledger';
import type { Share } from '../share';

/**
 * Serves both as the key of the container and as the name of the text bundle, so the two can't
 * drift apart.
 */
const strip = 'WGT_GALLERY_ICONS';

// Runs when the module is loaded. The key is also the third code of the container at the end.
effects.set('APPLYON', seenTo);

/** The apps that computers show in place of the phone's icons: one in a window, one at its own place, one with a form. */
const apps = [
  { APP_ID: 'RATES', APP_TYPE: 'WIDGET', RENDERER_TYPE: 'WINDOW', WIDGET_ID: 'WGT_GALLERY_BARS', POSITION: '1' },
  {
    APP_ID: 'TRANSFER',
    APP_TYPE: 'FORM',
    RENDERER_TYPE: 'INLINE',
    WORKSPACE_ID: 'GALLERY_LISTS',
    LAYOUT_ID: 'GALLERY_LISTS_2',
    WIDGET_ID: 'WGT_GALLERY_STATEMENT',
    POSITION: '2',
  },
  {
    APP_ID: 'APPLY_ONLINE',
    APP_TYPE: 'FORM',
    RENDERER_TYPE: 'WINDOW',
    WORKSPACE_ID: 'GALLERY_ICONS_WS',
    LAYOUT_ID: 'GALLERY_ICONS_WS_1',
    POSITION: '3',
    IS_FAV_APP: 'Y',
  },
];

/**
 * Leaves out what the user has removed: without "RATES", the strip still has "TRANSFER" and
 * "APPLY_ONLINE", at their old positions.
 */
export const appContainersOf = ({ removedApps }: User): object => ({
  [strip]: { CHILD_APPS: apps.filter(({ APP_ID }) => !removedApps.includes(APP_ID)) },
});

export const appStrip: Share[] = [
  {
    replies: {
      'DELETE_APP VSBLTY': ({ params, user }) => {
        // Has to come before the answer is built, so that the strip sent back already lacks the
        // app. Removing the same one twice adds its id again but changes nothing in the strip.
        user.removedApps.push(params.APP_ID);
        return { STATUS: 'SUCCESS', APP_CONTAINER_METADATA: [appContainersOf(user)] };
      },
    },
    texts: {
      [strip]: {
        LBL_RATES: ['Cash flow', 'التدفق النقدي'],
        LBL_TRANSFER: ['Statement', 'كشف الحساب'],
        LBL_APPLY_ONLINE: ['New account', 'حساب جديد'],
      },
    },
  },
  form({
    id: 'FORM_APPLY_ONLINE',
    title: ['Apply for a product', 'طلب منتج'],
    about: { to: 'APOE1_PRODUCT', also: ['APOE2_PRODUCT_TYPE', 'APOE4_CCY'] },
    items: [
      ['TEXT', 'APOE1_PRODUCT', ['Product', 'المنتج']],
      ['TEXT', 'APOE2_PRODUCT_TYPE', ['Kind', 'النوع']],
      ['TEXT', 'APOE4_CCY', ['Currency', 'العملة']],
    ],
  }),
  container({
    id: 'CONTAINER_APPLY_ONLINE',
    form: 'FORM_APPLY_ONLINE',
    codes: ['CORESVS', 'APPLY', 'APPLYON', 'APPLY_ON'],
    buttons: { SUBMIT: { label: ['Send', 'إرسال'], action: 'SAVE_TXN' } },
  }),
];
