/*
 * Opens a saved template from its row and follows the buttons to the forms behind them. The row is
 * fetched afresh before each test, and replies are altered to resemble banks that describe or
 * return less. Choosing a menu entry starts each path; the container on the screen shows where it
 * ended.
 */
import { beforeEach, expect, test } from 'vitest';
import { VMHR } from '../../framework/core/registries';
import { screen } from '../../framework/forms/test-binding';
import { answers, holds, logIn, says, shows } from '../test-bank';
import '..';
import type { Row } from '../shell/form';

let template: Row;
beforeEach(async () => {
  const phone = await logIn();
  const { ALL_RECORDS } = (await phone.ask('INIT_DATA_ACTION', { WIDGET_ID: 'WGT_TEMPLATE' })).response.value;
  template = ALL_RECORDS.find(({ TEMPLATE_NAME }: Row) => TEMPLATE_NAME === 'Monthly tax');
});
const choose = (menuId: string) => VMHR.executeHandler(menuId, { menuId, record: { data: template } });

// A new transaction must start without a reference, while changing and deleting keep the
// template's T000009. The replies below blank that reference, so it can't be taken from them.
test.each([
  ['CNTX_INIT_TRANSACTIO', 'CONTAINER_CRIFT', '', 'SUBMIT'],
  ['CNTX_TEMP_EDIT', 'CONTAINER_TEMPLATE_EDIT', 'T000009', 'EDIT_TEMP'],
  ['CNTX_TEMP_DELETE', 'CONTAINER_TEMPLATE_DEL', 'T000009', 'DELETE'],
])('whoever reads a template can go on from there: %s', async (button, container, INPUT_REFERENCE_NO, next) => {
  // Not every bank describes the places for changing and deleting one.
  answers('GET_FORM_CONTAINER_METADATA', (reply) => (JSON.stringify(reply).includes('CONTAINER_TEMPLATE_') ? { success: 'true' } : reply));
  // A bank may give back what was stored, which had no reference then.
  for (const action of ['GET_TEMPLATE_DTLS', 'VIEW_TEMP'])
    answers(action, (reply) => ({ ...reply, TEMPLATE_MAP: { ...(reply.TEMPLATE_MAP as Row), INPUT_REFERENCE_NO: '' } }));
  choose('TEMPLATE_CELLCLICK');
  await shows('TXN_ACT_SUMRY_CON_ID');
  screen.press(button);
  await shows(container);
  // The container's name isn't enough: the button for the next step must be there even where the
  // bank describes no such place.
  expect(screen.container?.config.items).toContainEqual(expect.objectContaining({ buttonId: next }));
  await holds({ BENE_ACC_NAME: 'Tax reserve', INPUT_DEBIT_AMOUNT: '5000.00', INPUT_REFERENCE_NO });
});

test('no empty form opens in the place of a template that the bank leaves out', async () => {
  // The reply claims success but has no TEMPLATE_MAP, so success alone must not open a form.
  answers('GET_TEMPLATE_DTLS', () => ({ success: 'true' }));
  choose('CNTX_INIT_TRANSACTIO');
  await says('did not answer');
  expect(screen.container).toBeUndefined();
});
