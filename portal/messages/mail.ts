// Mail to and from the bank: writing, answering and reading it.
import { asList } from '../../framework/core/lists';
import { preferences } from '../../framework/core/preferences';
import { TRB } from '../../framework/core/bundles';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { jsonData } from '../../framework/forms/submission';
import { confirmed, request, saveNew, text, told } from '../shell/ask';
import { fillList } from '../shell/choices';
import { get, valuesOf } from '../shell/fields';
import { change, defineForm, isComplete, type Buttons, type Form, type Row, type Step } from '../shell/form';
import { opened } from '../shell/saved';
import { close, mayLeave } from '../shell/steps';
import { readDays, readOnly } from '../shell/items';
import { defineWindow, usualWindow } from '../shell/window';
import { mailCodes } from './codes';
import { deleteMails, refreshLists } from './lists';
import { openForm } from '../shell/open';
import type { FormManager } from '../../framework/forms/manager';

const say = (key: string): string => text(key, TRB.CUSER);
const ANSWER = 'REPLY_MAIL_FORM';
/**
 * The values that are sent. MAIL_BEFORE, which shows the text of the answered mail, isn't among
 * them.
 */
const fields = ['MAIL_SUBJECT', 'MAIL_SUB_PRODUCT', 'MAIL_CONTENT', 'MAIL_RELNO'];

/** The first values of an answer, from the mail that it answers. */
function begin(fm: FormManager): void {
  // The other mail forms come here too, through take and clear, but a new mail has no earlier one
  // to begin from.
  if (fm.formId !== ANSWER) return;
  const { MAIL_SUBJECT = '', OD_MAIL_SUBPRODUCT, MAIL_RELNO, MAIL_CONTENT } = opened(fm);
  const subject = String(MAIL_SUBJECT);
  // The subject gets its prefix once: “Limit” becomes “Re: Limit”, and “Re: Limit” stays as it is.
  // Without a subject it is just the prefix.
  change(fm, {
    set: {
      MAIL_SUBJECT: subject.startsWith('Re: ') ? subject : `Re: ${subject}`,
      MAIL_SUB_PRODUCT: OD_MAIL_SUBPRODUCT,
      MAIL_RELNO,
      MAIL_BEFORE: MAIL_CONTENT,
    },
  });
}

interface Topics {
  MB_SUBPRODUCT_LIST?: TopicList | TopicList[];
}
interface TopicList {
  PROD_LIST?: string[];
  PROD_DESC?: string[];
}
/**
 * The bank may send one list of topics, several or none. The first one counts, and without names
 * the codes stand in for them. begin comes after fillList, so that the topic of an answer is set
 * when its choices are there.
 */
function take(fm: FormManager, { MB_SUBPRODUCT_LIST: lists = [] }: Topics = {}): void {
  const [topics = {}] = asList(lists);
  const { PROD_LIST: codes = [], PROD_DESC: names = codes } = topics;
  fillList(fm, 'MAIL_SUB_PRODUCT', codes, names);
  begin(fm);
}

const clear: Step = async (fm) => {
  if (!(await confirmed('ERR_MSG_CLEAR', 'LBL_MESSAGE'))) return false;
  // The reset also takes away what an answer began with, so begin has to follow it and not the
  // other way round.
  fm.reset();
  begin(fm);
};

/** A message can't consist of blanks. */
const isWritten: Step = (fm) => {
  if (get(fm, 'MAIL_CONTENT').trim()) return true;
  change(fm, { mark: { MAIL_CONTENT: say('MAIL_CONTENT_ERROR') }, focus: 'MAIL_CONTENT' });
  return false;
};

/** The text stays in the form until the bank has the mail. */
const send: Step = async (fm) => {
  // If this fails, the step ends here: the form is neither reset nor closed, and the user can
  // press the button again.
  await saveNew(fm, mailCodes, 'SEND_NEW_MAIL', jsonData(valuesOf(fm, fields)));
  fm.reset();
  VYRFORMCONTAINER.closeForm(fm);
  refreshLists();
  await told({ title: text('LBL_MESSAGE'), message: say('LBL_MAIL_SENT') });
};

/**
 * What writing a mail has in common, whether on a page, as an answer or in a window. `more` adds
 * buttons, or replaces those of the same name.
 */
const mailForm = (formId: string, container: string, more: Buttons[string] = {}): Form => ({
  formId,
  on: {
    vyrpremodelload: { form: () => request(mailCodes, 'INIT_ACTION', { INPUT_LANGUAGE_ID: preferences.getPrimaryLang() }) },
    vyrpostmodelload: { form: take },
  },
  buttons: { [container]: { SEND: [(fm) => isComplete(fm), isWritten, send], COMPOSE_CLEAR: [clear], ...more } },
});

defineForm(mailForm('COMPOSE_FORM', 'COMPOSE_FORM_CONTAINER'));
defineForm(mailForm(ANSWER, 'REPLY_MAIL_FORM_CONTAINER'));

const WINDOW = 'COMPOSE_DETAIL';
defineWindow({
  ...mailForm(WINDOW, WINDOW, { CANCEL: [mayLeave, close] }),
  title: say('LBL_CONTACTBANK'),
  bundleKey: TRB.CUSER,
  width: 560,
  bar: { CANCEL: say('LBL_CANCEL'), COMPOSE_CLEAR: say('LBL_CLEAR'), SEND: say('LBL_SEND') },
  items: [
    { itemId: 'MAIL_SUBJECT', itemType: 'TEXT', maxLength: '80', requiredInd: 'Y' },
    { itemId: 'MAIL_SUB_PRODUCT', itemType: 'COMBO', includeSelectInd: 'Y', requiredInd: 'Y' },
    { itemId: 'MAIL_CONTENT', itemType: 'TEXTAREA', maxLength: '2000', maxNumLines: '8', requiredInd: 'Y' },
  ],
});

// ---- reading a mail

const mailIn = (fm: FormManager): Row => opened(fm).mail;

const READING = 'FORM_MSG_DETAILS';
usualWindow({
  formId: READING,
  title: text('LBL_MESSAGE'),
  items: [...readOnly('SUBJECT', 'FROM_TO'), ...readDays('DATE'), ...readOnly('SUBPRODUCT', 'TXN_REF_NUM', 'OD_STATUS', 'MAIL_CONTENT')],
  containers: { MSG_DETAIL_WIN: { DELETE: { ACTION_TYPE: 'NEGATIVE' }, DET_REPLY_BTN: {} } },
});

// The steps of a button run in order. To answer, this window closes first, and `extra` then hands
// the whole row to the new form, where begin reads it through opened. To delete, the window closes
// last, so that it stays if the bank refuses. The WIDGET_ID is the one that messageView passed
// along, and tells from which list the mail goes.
defineForm({
  formId: READING,
  buttons: {
    MSG_DETAIL_WIN: {
      DET_REPLY_BTN: [
        close,
        (fm) => openForm({ form: ANSWER, container: 'REPLY_MAIL_FORM_CONTAINER', exit: 'CANCEL', extra: (row) => row }, mailIn(fm)),
      ],
      DELETE: [(fm) => deleteMails([mailIn(fm)], opened(fm).WIDGET_ID), close],
    },
  },
});
