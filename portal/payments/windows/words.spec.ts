/*
 * Checks that each payments window has a text for its items, unlabelled buttons and title when the
 * bank describes none of them. For each form it gathers the keys from the form's items and from
 * its container's actions, and looks them up in the form's own bundle. A key that the bundle gives
 * back unchanged counts as missing.
 */
import { expect, test } from 'vitest';
import { TRB } from '../../../framework/core/bundles';
import { VFLR } from '../../../framework/core/registries';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { VFR } from '../../../framework/forms/definitions';
import { logIn, withoutForms } from '../../test-bank';
import '../../accounts';
import '..';
import { windows } from '.';
import type { ItemMetadata } from '../../../framework/forms/items';

/**
 * Walks an item and its descendants. Without a displayNmKey the itemId is the key, while an empty
 * one means that the item needs no text, though its children still count: A with a child B whose
 * displayNmKey is '' gives just ['A'].
 */
const wordsIn = ({ itemId, displayNmKey = itemId, rawKeys = [], children = [] }: ItemMetadata): string[] => [
  ...(displayNmKey ? [displayNmKey] : []),
  ...rawKeys,
  ...children.flatMap(wordsIn),
];

const usual = {
  FORM_ADD_BATCH: 'CONTAINER_ADD_BATCH',
  FORM_VIEW_BATCH: 'CONTAINER_VIEW_BATCH',
  FORM_ADD_TO_BATCH: 'CONTAINER_ADD_TO_BATCH',
  FORM_REJ_BAT: 'CONTAINER_REJ_BAT',
  FORM_BATCH_CONFIRM: 'CONTAINER_BATCH_CONFIRM',
  FORM_ACCSUM_DETAIL: 'CON_FORM_ACCSUM_DETAIL',
  FORM_DPACSVS_DETAIL: 'CON_FORM_DPACSVS_DETAIL',
  FORM_LOANISS_DETAIL: 'CON_FORM_ISLAM_LOANSUM_DETAIL',
};

test.each([...windows.map(({ id }) => [id, id]), ...Object.entries(usual)])(
  'in %s every field and button has a text, though the bank doesn’t describe it',
  async (formId, container) => {
    await logIn();
    withoutForms();
    await VFLR.load(formId);
    const { children = [], bundleKey = '', formTitle } = await VFR.getFormMetadata(formId);
    const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(container);
    const texts = TRB.getBundle(bundleKey);
    const unlabelled = ACTIONS.filter(({ LABEL }) => !LABEL).map(({ ACTION_ID }) => ACTION_ID);
    const keys = [...children.flatMap(wordsIn), ...unlabelled].map((key) => `LBL_${key}`);
    expect(keys.filter((key) => texts[key] === key)).toEqual([]);
    expect(formTitle).not.toMatch(/^LBL_/);
  },
);
