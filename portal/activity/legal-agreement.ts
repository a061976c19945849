// Prints the agreement of a transaction, which has to be signed on paper.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { agreed, ask, showFailure, text } from '../shell/ask';
import { get } from '../shell/fields';
import { openForm } from '../shell/open';
import { defineWindow } from '../shell/window';
import { activityCodes } from './records';
import type { Row, Step } from '../shell/form';

const WINDOW = 'LEGAL_AGREEMENT_WINDOW';
const say = (key: string): string => text(key, TRB.CUSER);

/** Loads the agreement. The bank counts its copies, so `isReprint` says whether this is a further one. */
async function agreementOf({ TXN_REF_NUM, PRODUCT, ACTION, LA_TYPE = ACTION }: Row, isReprint: boolean): Promise<Row> {
  const codes = { ...activityCodes, page: 'ACTIVITY_LIST_VIEW' };
  return ask(codes, 'LEGAL_AGREEMENT_DATA', {
    PRODUCT_CODE: 'CUSER',
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    INPUT_REFERENCE_NO: TXN_REF_NUM,
    LA_REPRINT: isReprint ? 'Y' : 'N',
    LA_TYPE,
    SELECTED_INPUT_PRODUCT: PRODUCT,
    SELECTED_INPUT_FUNCTION_CODE: ACTION,
  });
}

/** `closed` runs when the user has closed the window. */
export async function printAgreement(row: Row, closed?: () => void): Promise<void> {
  try {
    const { LA_DATA } = await agreementOf(row, false);
    await openForm({ form: WINDOW, container: WINDOW, mode: 'view', set: LA_DATA, extra: { row, copies: 0, closed } });
  } catch (error) {
    showFailure(error);
  }
}

const print: Step = async (fm) => {
  const opened: { row: Row; copies: number } = fm.additionalConfig;
  // Asks before a further copy is printed: each signed copy is valid.
  const names = get(fm, 'LA_PRINTED_BY') || (opened.copies && preferences.getLoggedInUserName());
  if (names) {
    const message = text('LA_REPRINT_QUESTION', TRB.COMMON).replace('{0}', names);
    if (!(await agreed({ title: text('LBL_PRINTAGRMNT', TRB.COMMON), message }))) return;
    await agreementOf(opened.row, true);
  }
  opened.copies++;
  binding().printForm?.(fm, say('LBL_LEGAL_AGREEMENT'));
};

const lines = ['LA_PARTIES', 'LA_TEXT', 'LA_DATE', 'LA_SIGNED_BY'];
defineWindow({
  formId: WINDOW,
  title: say('LBL_LEGAL_AGREEMENT'),
  bundleKey: 'CUSER',
  bar: { PRINT: say('LBL_PRINT'), CLOSE: say('LBL_CLOSE') },
  items: lines.map((itemId) => ({ itemId, itemType: 'STATIC_TEXTAREA' })),
  buttons: {
    [WINDOW]: {
      PRINT: [print],
      CLOSE: [
        (fm) => {
          VYRFORMCONTAINER.closeForm(fm);
          fm.additionalConfig.closed?.();
        },
      ],
    },
  },
});
