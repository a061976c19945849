// Prints the agreement of a transaction, which has to be signed on paper.
import { binding } from '../../framework/core/binding';
import { TRB } from '../../framework/core/bundles';
import { preferences } from '../../framework/core/preferences';
import { agreed, ask, showFailure, text, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { openForm } from '../shell/open';
import { close } from '../shell/steps';
import { defineWindow } from '../shell/window';
import { activityCodes } from './records';
import type { Row, Step } from '../shell/form';

const WINDOW = 'LEGAL_AGREEMENT_WINDOW';
const say = (key: string): string => text(key, TRB.CUSER);

/** The transaction whose agreement it is: its codes, and what names it. */
type Asked = readonly [codes: Codes, named: Row];

/** Loads the agreement. The bank counts its copies, so `isReprint` says whether this is a further one. */
const agreementOf = ([codes, named]: Asked, isReprint: boolean): Promise<Row> =>
  ask(codes, 'LEGAL_AGREEMENT_DATA', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), LA_REPRINT: isReprint ? 'Y' : 'N', ...named });

/** Shows the agreement, until the user closes it. */
export async function showAgreement(...asked: Asked): Promise<void> {
  const { LA_DATA } = await agreementOf(asked, false);
  await new Promise<void>((closed, failed) =>
    openForm({ form: WINDOW, container: WINDOW, mode: 'view', set: LA_DATA, extra: { asked, copies: 0 }, frame: { closed } }).catch(failed),
  );
}

/** The same for a row of a list, which asks with codes of its own. */
export const printAgreement = ({ TXN_REF_NUM, PRODUCT, ACTION }: Row): Promise<void> =>
  showAgreement(
    { ...activityCodes, page: 'ACTIVITY_LIST_VIEW' },
    {
      PRODUCT_CODE: 'CUSER',
      INPUT_REFERENCE_NO: TXN_REF_NUM,
      LA_TYPE: ACTION,
      SELECTED_INPUT_PRODUCT: PRODUCT,
      SELECTED_INPUT_FUNCTION_CODE: ACTION,
    },
  ).catch(showFailure);

const print: Step = async (fm) => {
  const opened: { asked: Asked; copies: number } = fm.additionalConfig;
  // Asks before a further copy is printed: each signed copy is valid.
  const names = get(fm, 'LA_PRINTED_BY') || (opened.copies && preferences.getLoggedInUserName());
  if (names) {
    const message = text('LA_REPRINT_QUESTION', TRB.COMMON).replace('{0}', names);
    if (!(await agreed({ title: text('LBL_PRINTAGRMNT', TRB.COMMON), message }))) return;
    await agreementOf(opened.asked, true);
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
  buttons: { [WINDOW]: { PRINT: [print], CLOSE: [close] } },
});
