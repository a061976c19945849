// What a button of a window of our own sends: the bank describes none.
import { preferences } from '../../framework/core/preferences';
import { get } from './fields';
import { identityOf, type OwnWindow } from './own-windows';
import { saveFields } from './window';
import type { Step } from './form';

/** For a step before `send`: it is read once more, signed, and goes on to be approved. */
export const sends =
  ({ id, codes }: OwnWindow): Step =>
  (fm, button) => {
    Object.assign(button, {
      eventId: id,
      actionCode: 'SAVE_TXN',
      productCode: codes.product,
      subProdCode: codes.subProduct,
      functionCode: codes.function,
      pageCode: codes.page,
      authType: 'O',
      eventPreProcessors: { PRECONFIRM: 'Y', REAUTH: 'Y' },
      ...saveFields(
        'RA',
        {},
        {
          ...identityOf(fm.getModelData()),
          INPUT_MODE: get(fm, 'Mode_Obj') === 'edit' ? 'EDIT' : 'ADD',
          INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
        },
      ),
    });
  };
