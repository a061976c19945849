// The events about which the user wants to be told, and the ways. Each event is a group of boxes, with one for each way.
import { TRB } from '../../framework/core/bundles';
import { asList } from '../../framework/core/lists';
import { systemPreferences } from '../../framework/core/preferences';
import { VYRFORMCONTAINER } from '../../framework/forms/containers';
import { jsonData } from '../../framework/forms/submission';
import { agreed, ask, request, save, text, told, type Codes } from '../shell/ask';
import { get } from '../shell/fields';
import { change, defineForm, isComplete, type Row, type Step } from '../shell/form';
import type { ControllerReply } from '../../framework/core/request';
import type { FormManager } from '../../framework/forms/manager';

const codes: Codes = { product: 'CUSER', subProduct: 'CUSER', function: 'VSBLTY', page: 'MANAGE_ALERTS', isUnlisted: true };
const say = (key: string): string => text(key, TRB.CUSER);

/**
 * One event told in one way. An event with two ways is two of these.
 */
interface Subscription {
  EVENT_ID: string;
  CHANNEL: string;
}
type Answer = ControllerReply<{ ALL_RECORDS?: Subscription | Subscription[] }>;
const listed = (reply?: Answer): Subscription[] => asList(reply?.response?.value?.ALL_RECORDS);

/** The subscriptions at the bank. */
const before = new WeakMap<FormManager, Subscription[]>();
/** Changes for which no answer came: the bank may have them. */
const unanswered = new WeakMap<FormManager, string>();

/**
 * Reads the boxes back into single subscriptions: “PORTAL,EMAIL” in the group MAIL gives two. A
 * group without a choice is an empty text, which split turns into one empty part, so the filter is
 * needed.
 */
const chosen = (fm: FormManager): Subscription[] =>
  fm
    .getForm()
    .items.filter(({ xtype }) => xtype === 'vyr-checkboxgroup')
    .flatMap(({ itemId: EVENT_ID }) =>
      get(fm, EVENT_ID)
        .split(',')
        .filter(Boolean)
        .map((CHANNEL) => ({ EVENT_ID, CHANNEL })),
    );

/**
 * Compares the values, as the objects are made anew each time and would never be the same ones.
 */
const without = (some: readonly Subscription[], others: readonly Subscription[]): Subscription[] =>
  some.filter((one) => !others.some((other) => other.EVENT_ID === one.EVENT_ID && other.CHANNEL === one.CHANNEL));
/**
 * If MAIL was told by PORTAL and now is by EMAIL, EMAIL is inserted and PORTAL deleted. What is in
 * both lists isn't sent.
 */
export const changeOf = (known: readonly Subscription[], now: readonly Subscription[]) => ({
  INSERT_RECORDS: without(now, known),
  DELETE_RECORDS: without(known, now),
});

const changeIn = (fm: FormManager) => changeOf(before.get(fm) ?? [], chosen(fm));
/**
 * A lost answer counts as a change even if the boxes are back as they were, so that SAVE still
 * sends and CLOSE still asks.
 */
const isChanged = (fm: FormManager): boolean => unanswered.has(fm) || Object.values(changeIn(fm)).some((records) => records.length > 0);

/**
 * If the user changes something after a lost answer, the bank is first asked
 * what it has: otherwise taking the change back would look like no change.
 */
async function askAnew(fm: FormManager): Promise<void> {
  // The same change again needs no question: it is sent just as before. The texts can be compared,
  // as chosen follows the order of the form.
  if (!unanswered.has(fm) || unanswered.get(fm) === JSON.stringify(changeIn(fm))) return;
  before.set(fm, listed(await ask<Answer>(codes, 'INIT_ACTION')));
  unanswered.delete(fm);
}

function take(fm: FormManager, reply?: Answer): void {
  const known = listed(reply);
  before.set(fm, known);
  unanswered.delete(fm);
  // An event with several ways comes up several times in `known`, each time with the same joined
  // text, so the repeats do no harm. The commas are those at which chosen splits.
  change(fm, {
    set: Object.fromEntries(
      known.map(({ EVENT_ID }) => [
        EVENT_ID,
        known
          .filter((each) => each.EVENT_ID === EVENT_ID)
          .map(({ CHANNEL }) => CHANNEL)
          .join(),
      ]),
    ),
  });
}

/**
 * Doesn't wait for the user to close the message. The false ends the steps of the button.
 */
const refuse = (message: string): false => {
  void told({ dialogType: 'ERROR', title: say('LBL_ERROR_TITLE'), message });
  return false;
};

/** Sends the changes. If they are refused, the window keeps all that was chosen. */
const send: Step = async (fm) => {
  if (!(await isComplete(fm))) return refuse(say('LBL_FORM_INVALID'));
  if (systemPreferences.isSimulationModeOperation()) return refuse(text('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT', TRB.COMMON));
  await askAnew(fm);
  // Asked again, because askAnew may have found that the bank already has what is chosen. Then
  // nothing is sent, and the user is told of success all the same.
  if (isChanged(fm)) {
    // Both are taken before the wait, so that `before` later gets what was sent, even if a box
    // changes meanwhile.
    const [now, ALERT_SUBSCRIPTION] = [chosen(fm), changeIn(fm)];
    // Must come before the request: if save throws, the entry stays and marks the change as
    // unanswered.
    unanswered.set(fm, JSON.stringify(ALERT_SUBSCRIPTION));
    const { REQ_STATUS } = await save<Row>(codes, 'SAVE_MNG_ALERTS', jsonData({ ALERT_SUBSCRIPTION }));
    unanswered.delete(fm);
    if (REQ_STATUS !== 'STATUS_SUCCESS') return refuse(say('LBL_ALERT_ERR'));
    before.set(fm, now);
  }
  VYRFORMCONTAINER.closeForm(fm);
  await told({ title: say('LBL_MESSAGE_TITLE'), message: say('LBL_ALERT_SAVE') });
};

/**
 * If the user declines, the window closes and the changes are dropped. If they agree but send
 * refuses, it stays open.
 */
const leave: Step = async (fm, button) => {
  if (isChanged(fm) && (await agreed({ title: say('LBL_CONFIRMATION'), message: say('LBL_CANCEL_MESSSAGE') }))) return send(fm, button);
  VYRFORMCONTAINER.closeForm(fm);
};

defineForm({
  formId: 'MANAGE_ALERTS_FORM',
  on: { vyrpremodelload: { form: () => request(codes, 'INIT_ACTION') }, vyrpostmodelload: { form: take } },
  buttons: { MANAGE_ALERTS: { SAVE: [(fm) => isChanged(fm) || refuse(say('LBL_RECORD_SEL')), send], CLOSE: [leave] } },
});
