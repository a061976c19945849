// "Clear" empties all that the user can type or choose, in every form that has it.
// Values with which the form was opened stay, because nobody could type them again.
import { expect, test, vi } from 'vitest';
import { allItems } from '../framework/forms/item-tree';
import { isOnlyRead, type ItemMetadata } from '../framework/forms/items';
import { screen } from '../framework/forms/test-binding';
import { containers, forms } from '../sandbox/portal/registry';
import '.';
import { answers } from './shell/answers';
import { openForm } from './shell/open';
import { findForm, formIn } from './shell/transactions';
import { logIn } from './test-bank';

/** Facts about a choice in the form, which go with it. */
const ofChoices = [
  ...['ACC_NAM', 'DEBIT_AVAIL_BAL', 'INPUT_DEBIT_ACC_NAME', 'INPUT_DEBIT_ACC_TYPE', 'ALIAS_NAME', 'INVOICES'],
  ...['DEBIT_ACC_TYPE', 'DEBIT_ACC_BRANCH', 'INPUT_DEBIT_CURRENCY', 'INPUT_AVAILABLE_BAL', 'BANK', 'BRANCH', 'TXT_NAMCOUNTRY'],
  ...['UTILITY_SERVICE_PROVIDER_NAME', 'SERVICE_DESCRIPTION', 'UTILITY_ACC_NUMBER', 'INPUT_DEBIT_AMOUNT', 'DISC_AMT'],
];
const isRead = (item: ItemMetadata): boolean => isOnlyRead(item) || /^(STATIC|DISPLAY)/.test(item.itemType);
const readIn = (items: readonly ItemMetadata[]): string[] =>
  items.flatMap((item) => [...(isRead(item) ? [item.itemId] : []), ...readIn(item.children ?? [])]);

/** Only a menu of the bank names this place: it has the buttons of the form's own. */
const borrowing = 'CONT_PAYMNT_BENE_BKSIBT';
const clearing = [...containers.values()].filter(
  ({ CONTAINER_ID, ACTIONS }) => CONTAINER_ID !== borrowing && ACTIONS.some(({ ACTION_ID }) => ACTION_ID === 'CLEAR'),
);
test.each(clearing.map(({ FORM_ID, CONTAINER_ID }) => [FORM_ID, CONTAINER_ID]))('%s in %s', async (form, container) => {
  await logIn('LAYLA');
  const known = formIn(container) ?? findForm(form);
  const read = readIn(forms.get(form)?.children as ItemMetadata[]);
  await openForm({ ...known, container, form, set: { ...known?.set, ...Object.fromEntries(read.map((name) => [name, '1'])) } });
  await vi.waitFor(() => expect(screen.form?.initialized).toBe(true), 10_000);
  await answers(screen.form);
  const held = { ...screen.form.getModelData() };
  screen.press('CLEAR');
  // The form before this one may have asked about a record that doesn't exist, and only now get its refusal.
  await vi.waitFor(() => expect(screen.dialogs.at(-1)).toHaveProperty('yesHandler'));
  screen.answer('yesHandler');
  await answers(screen.form);
  const left = screen.form.getModelData();
  expect(read.filter((name) => held[name] && !left[name] && !ofChoices.includes(name))).toEqual([]);
  // A cleared payment leaves on the same day as a new one. Where the day can't be typed yet, it comes with the account.
  if (screen.field('INPUT_VALUE_DATE')?.enabled) expect(left.INPUT_VALUE_DATE).toBe(held.INPUT_VALUE_DATE);
  const lists = allItems(screen.form.wrapperPanel?.items).filter(({ xtype }) => xtype === 'vyr-combobox');
  const blank = lists.filter(({ config, itemId }) => config?.addData?.length && config.includeSelectInd !== 'Y' && !left[itemId]);
  expect(blank.map(({ itemId }) => itemId)).toEqual([]);
});
