// What is missing is said where the user sees it: in every form, also after a choice that brings other fields.
import { expect, test, vi } from 'vitest';
import { allItems, shownItems } from '../framework/forms/item-tree';
import { screen } from '../framework/forms/test-binding';
import { containers } from '../sandbox/portal/registry';
import '.';
import { answers } from './shell/answers';
import { openForm } from './shell/open';
import { findForm, formIn } from './shell/transactions';
import { logIn } from './test-bank';

/** Windows that open for an existing deposit. */
const ofDeposits = /^(AmendSSI|CallonCall|Redeem|Topup)/;

type Item = NonNullable<ReturnType<typeof screen.field>>;
const all = () => allItems(screen.form.wrapperPanel?.items) as Item[];
const shown = () => shownItems(screen.form.wrapperPanel?.items) as Item[];
const marked = (items: Item[]): string => items.flatMap(({ itemId, message }) => (message ? itemId : [])).join();
/**
 * The ids of the visible items, joined, stand for the layout. Typed values and messages don't
 * count, so two choices that show the same fields look alike.
 */
const look = (): string =>
  shown()
    .map(({ itemId }) => itemId)
    .join();
/**
 * Hidden items give choices too, at most five each: a field X with the raw values A and B gives `{
 * X: 'A' }` and `{ X: 'B' }`.
 */
const choices = () =>
  all().flatMap(({ itemId, config: { rawValues, addData = [] } }) =>
    (rawValues ?? addData.map(({ rawKey }) => rawKey)).slice(0, 5).map((value) => ({ [itemId]: value })),
  );

const submitting = [...containers.values()].filter(
  ({ FORM_ID, ACTIONS }) => !ofDeposits.test(FORM_ID) && ACTIONS.some(({ ACTION_ID }) => ACTION_ID === 'SUBMIT'),
);
test.each(submitting.map(({ FORM_ID, CONTAINER_ID }) => [FORM_ID, CONTAINER_ID]))('%s in %s', async (form, container) => {
  const open = async () => {
    await logIn('LAYLA');
    await openForm({ ...(formIn(container) ?? findForm(form)), container, form });
    await vi.waitFor(() => expect(screen.form?.initialized).toBe(true), { timeout: 10_000, interval: 5 });
    await answers(screen.form);
  };
  await open();
  // Filled only when a press marks items and none of them shows. One visible message is enough to
  // pass.
  const unseen: string[] = [];
  let before = '';
  // The empty choice tries the form as it opens. The list is made once, so values that a later
  // choice brings aren't tried.
  for (const choice of [{}, ...choices()]) {
    screen.type(choice);
    // A rule may ask the user.
    await Promise.race([answers(screen.form), new Promise((done) => setTimeout(done, 300))]);
    if (look() === before) continue;
    before = look();
    // Messages of an earlier press would end the wait below at once.
    for (const item of all()) item.clearInvalid();
    const window = screen.container;
    // The window is remembered before the press, because a successful one may put another in its
    // place.
    const hasMoved = () => screen.dialogs.length > 0 || screen.container !== window;
    screen.press('SUBMIT');
    // Running out of time is no failure here: a press that neither moves nor marks adds nothing to
    // `unseen`.
    await vi.waitFor(() => expect(hasMoved() || marked(all())).toBeTruthy(), { timeout: 400, interval: 5 }).catch(() => {});
    // A fresh form has lost the earlier choices. Without such a move they add up from one round to
    // the next.
    if (hasMoved()) await open();
    else if (!marked(shown()))
      unseen.push(...all().flatMap(({ itemId, message }) => (message ? `${itemId} after ${JSON.stringify(choice)}` : [])));
  }
  expect(unseen).toEqual([]);
});
