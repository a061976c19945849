// In every form: an amount that was typed beside one currency doesn't stay beside
// another when an account, a payee, a card or a fund is chosen, in any order.
import { expect, test, vi } from 'vitest';
import { getLinkedCurrency, type AmountConfig } from '../framework/forms/amount-rules';
import { FormManager } from '../framework/forms/manager';
import { allItems } from '../framework/forms/item-tree';
import { Lookup } from '../framework/forms/lookup';
import { screen } from '../framework/forms/test-binding';
import { containers, forms } from '../sandbox/portal/registry';
import '.';
import { answers } from './shell/answers';
import { withoutCommas } from './shell/fields';
import { openForm } from './shell/open';
import { findForm, formIn } from './shell/transactions';
import { logIn } from './test-bank';
import type { Row } from '../framework/binding';

/** Forms that open for an existing deposit. */
const ofDeposits = ['RedeemFormPanelId', 'CallonCallFormPanelId', 'TopupFormPanelId'];
const itemsOf = (xtype: string) =>
  allItems(screen.form.wrapperPanel?.items).flatMap(({ itemId, config, ...item }) =>
    config && item.xtype === xtype ? { itemId, config } : [],
  );
const currenciesIn = (row: Row): string =>
  Object.entries(row)
    .filter(([column, value]) => /CCY|CURR/.test(column) && /^[A-Z]{3}$/.test(String(value)))
    .join();

/** The choices of lists that were filled since the form was opened: these may be accounts and cards. */
const fill = vi.spyOn(FormManager.prototype, 'updateComboRawStore');
const keysOf = (field: string): readonly string[] => fill.mock.calls.findLast(([name]) => name === field)?.[1] ?? [];

/** One row for each currency in the list. The bank's own, which first stands beside all amounts, is mostly the first of them. */
async function rowsOf(lookup: Lookup): Promise<Row[]> {
  await new Promise<void>((done) => {
    lookup.search('', done);
    setTimeout(done, 500);
  });
  return [...new Map(lookup.lookupdata.map((row) => [currenciesIn(row), row])).values()].slice(0, 3).reverse();
}

const opened = new Map([...containers.values()].map(({ FORM_ID, CONTAINER_ID }) => [FORM_ID, CONTAINER_ID]));
const asksAmount = ([form]: [string, string]): boolean =>
  !ofDeposits.includes(form) && JSON.stringify(forms.get(form) ?? '').includes('"itemType":"AMOUNT"');
test.each([...opened].filter(asksAmount))('%s', async (form, container) => {
  fill.mockClear();
  await logIn('LAYLA');
  await openForm({ ...(formIn(container) ?? findForm(form)), container, form });
  await vi.waitFor(() => expect(screen.form?.initialized).toBe(true), 10_000);
  await answers(screen.form);
  const lookups = itemsOf('vyr-editablelookup');
  // Small enough for all forms and currencies: the bank asks about large amounts.
  let typed = 10;
  const wrong: string[] = [];
  for (const { itemId: amount, config } of itemsOf('vyr-amountfield')) {
    const currency = () => getLinkedCurrency(config as AmountConfig, screen.form.model);
    const choose = async (itemId: string, act: () => void): Promise<void> => {
      screen.type({ [amount]: String(++typed) });
      await answers(screen.form);
      const before = currency();
      act();
      await answers(screen.form);
      const stands = Number(withoutCommas(String(screen.form.getModelData()[amount]))) === typed;
      if (stands && currency() !== before) wrong.push(`${amount}: ${before} -> ${currency()} with ${itemId}`);
    };
    // The lists are tried twice: the second time, all the others have a choice.
    for (const { itemId, config: list } of [...lookups, ...lookups]) {
      if (itemId === config.linkedCurrComp) continue;
      const lookup = new Lookup(list);
      for (const row of await rowsOf(lookup)) {
        await choose(itemId, () => {
          screen.type({ [itemId]: row[lookup.filterColId] });
          screen.form.handlerEvent('vyrafterselect', itemId, row);
        });
      }
    }
    for (const { itemId } of itemsOf('vyr-combobox')) {
      if (itemId === config.linkedCurrComp) continue;
      for (const key of keysOf(itemId).slice(0, 3)) await choose(itemId, () => screen.type({ [itemId]: key }));
    }
  }
  expect(wrong).toEqual([]);
});
