/*
 * Compares the tables that the shares fill with each other, so that a misspelt or forgotten id
 * shows up here. The first test logs in and asks the bank for the placed widgets one by one; the
 * others read the registry directly. Each test gathers what is wrong in a list and expects that
 * list to be empty, so a single run names the gaps together.
 */
import { expect, test } from 'vitest';
import { fieldsAbout } from './about/fields';
import { containers, forms, widgets, workspaces } from './registry';
import { itemsOf, type Widget } from './share';
import { Phone } from './test-client';
import { bundleText } from './texts';

interface Workspace {
  CHILD_LAYOUTS: { CHILD_WIDGETS: { WIDGET_ID: string }[] }[];
}
/** The portal describes these forms itself. */
const ofPortal = ['CHAT_FORM_PARENT', 'FORM_CURRENT_DAY', 'FORM_CROSS_ENTITY', 'FORM_PROJECTED_CURRENCY_VIEW'];
/**
 * Gives an empty list for a widget that is unknown or has no children, so the walk goes on and the
 * requests below report the unknown one.
 */
const childrenOf = (widget?: Widget) => (widget?.CHILD_WIDGETS as { WIDGET_ID: string }[] | undefined) ?? [];

test('all that a workspace leads to exists: widgets, their data, forms and containers', async () => {
  const phone = new Phone();
  await phone.login('AMIRA');
  const layouts = ([...workspaces.values()] as Workspace[]).flatMap(({ CHILD_LAYOUTS }) => CHILD_LAYOUTS);
  const placed = layouts.flatMap(({ CHILD_WIDGETS }) => CHILD_WIDGETS);
  // One level down only: children of children are not followed.
  const inner = placed.flatMap(({ WIDGET_ID }) => childrenOf(widgets.get(WIDGET_ID)));
  const missing: string[] = [];

  for (const { WIDGET_ID } of [...placed, ...inner]) {
    const { response } = await phone.ask('INIT_HEADER_ACTION', { WIDGET_ID });
    const view = response?.value.VIEW_MD;
    if (!response) missing.push(WIDGET_ID);
    if (!view) continue;
    // The portal's own forms are not in the registry, so without ofPortal they would be reported
    // as missing.
    if (view.FLD_VIEW_TYPE === 'FORM' && ![...ofPortal, ...forms.keys()].includes(view.FLD_DATA_SRC_ID))
      missing.push(`${WIDGET_ID}: ${view.FLD_DATA_SRC_ID}`);
    for (const { formContainerId } of response.value.CONTEXT_MENU_LIST[0]?.child_nodes ?? []) {
      if (formContainerId && !containers.has(formContainerId)) missing.push(`${WIDGET_ID}: ${formContainerId}`);
    }
    // These codes replace the defaults that ask fills in, so the data is requested under the codes
    // the view itself names.
    const data = await phone.ask('INIT_DATA_ACTION', {
      PRODUCT_NAME: view.PRODUCT_CODE,
      INPUT_SUB_PRODUCT: view.SUB_PRODUCT_CODE,
      INPUT_FUNCTION_CODE: view.FUNCTION_CODE,
      WIDGET_ID,
      REFRESH_DATA: 'Y',
    });
    if (!data.response) missing.push(`${WIDGET_ID}: data`);
  }
  for (const { CONTAINER_ID, FORM_ID } of containers.values()) {
    if (!forms.has(FORM_ID)) missing.push(`${CONTAINER_ID}: ${FORM_ID}`);
  }

  expect(missing).toEqual([]);
});

test('every field of a form has its label, also where a company has a form of its own', () => {
  // bundleText hands back the key when it has no text, so a label equal to its own key is a
  // missing one. Items without displayNmKey are not checked.
  const missing = [...forms].flatMap(([id, { bundleKey, children }]) =>
    itemsOf(children)
      .filter(({ displayNmKey, itemId }) => displayNmKey && bundleText(bundleKey, `LBL_${itemId}`)[0] === `LBL_${itemId}`)
      .map(({ itemId }) => `${id}: ${itemId}`),
  );
  expect(missing).toEqual([]);
});

test('the approver of any transaction reads whom or what it is for', () => {
  const making = [...containers.values()].filter(({ ACTIONS }) => ACTIONS.some(({ ACTION_CODE }) => ACTION_CODE === 'SAVE_TXN'));
  const silent = making.filter(({ FORM_ID }) => {
    // Searching the JSON text finds a field at any depth of the form. The quotes around the name
    // keep a longer id from matching.
    const definition = JSON.stringify(forms.get(FORM_ID));
    return !fieldsAbout(FORM_ID, 'to').some((name) => definition.includes(`"itemId":"${name}"`));
  });
  expect(silent.map(({ FORM_ID }) => `${FORM_ID}: form({ about: { to: … } })`)).toEqual([]);
});

test('all payments that may go into a batch are found when one is made', () => {
  const waiting = [...containers.values()].flatMap(({ ACTIONS }) => ACTIONS.filter(({ ACTION_ID }) => ACTION_ID === 'READY_BATCH'));
  const search = JSON.stringify(forms.get('FORM_ADD_BATCH'));
  expect(waiting.map((action) => action.SUBPRODUCT_CODE).filter((kind) => !search.includes(`"${kind}"`))).toEqual([]);
});
