// Blocks a user of the company, or lets them in again. A second administrator decides on that.
import { defineForm, isComplete, type Step } from '../shell/form';
import { clear, drop, send } from '../shell/steps';
import { opened } from '../shell/saved';
import { administration } from '.';
import type { FormManager } from '../../framework/forms/manager';

const codes = {
  actionCode: 'CORP_TXN',
  eventId: '10111',
  eventType: 'FIN',
  functionCode: 'INTADMN',
  hostCode: 'CORP',
  pageCode: 'PMNT_TRNFR',
  productCode: 'ADMIN',
  subProdCode: 'ADMIN',
};

/** The field that shows the request. The bank reads it from the mode. */
const WISH = 'REQUESTED';

/** Sends a decision. The event ID tells the bank whether it is an approval or a rejection. */
const decide =
  (event?: string): Step =>
  async (fm, button) => {
    if (!(await isComplete(fm))) return false;
    const { MODE, EVENT_ID, REQ_COUNTRY_CODE } = opened(fm);
    drop(WISH)(fm, button);
    Object.assign(fm.model.md, { MODE, EVENT_ID: event ?? EVENT_ID, REQ_COUNTRY_CODE });
    return send(fm, Object.assign(button, codes));
  };
const buttons = { SUBMIT: [decide()], REJECT: [decide('PWD_REJECT')], CLEAR: [clear()] };

const isAsked = (fm: FormManager): boolean => String(opened(fm).MODE).endsWith('_AUTH');

defineForm({
  formId: administration.form,
  // The approver must see who has made the request.
  shown: { OD_MAKER_ID: isAsked, OD_MAKER_DATE: isAsked },
  on: {
    vyrpreinitialize: {
      form(fm) {
        const { MODE, USER_NO } = opened(fm);
        fm.model.md[WISH] = String(MODE).replace('_AUTH', '');
        // After a lost answer, the user is asked whether the next request is the same one: only for the same user.
        fm.target = `${MODE} ${USER_NO}`;
      },
    },
  },
  buttons: Object.fromEntries(administration.containers.map((container) => [container, buttons])),
});
