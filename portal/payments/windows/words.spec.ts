import { expect, test } from 'vitest';
import { TRB } from '../../../framework/core/bundles';
import { VFLR } from '../../../framework/core/registries';
import { VYRFORMCONTAINER } from '../../../framework/forms/containers';
import { VFR } from '../../../framework/forms/definitions';
import { logIn } from '../../test-bank';
import { noMore, otherDays, own, toAbroad, toBank, toCard, toCustomer } from '.';
import * as others from './others';
import type { ItemMetadata } from '../../../framework/forms/items';

const wordsIn = ({ itemId, displayNmKey = itemId, rawKeys = [], children = [] }: ItemMetadata): string[] => [
  ...(displayNmKey ? [displayNmKey] : []),
  ...rawKeys,
  ...children.flatMap(wordsIn),
];

test.each([...Object.values(others), own, toBank, toCustomer, toAbroad, toCard, otherDays, noMore])(
  '$id says everything in words, though the bank doesn’t describe it',
  async ({ id }) => {
    await logIn();
    await VFLR.load(id);
    const { children = [], bundleKey = '', formTitle } = VFR.getFormDef(id)!;
    const texts = TRB.getBundle(bundleKey);
    const keys = children.flatMap(wordsIn).map((key) => `LBL_${key}`);
    expect(keys.filter((key) => texts[key] === key)).toEqual([]);
    const { ACTIONS = [] } = await VYRFORMCONTAINER.loadMetadata(id);
    expect([formTitle, ...ACTIONS.map(({ LABEL }) => LABEL)].filter((word) => /^LBL_/.test(word ?? 'LBL_'))).toEqual([]);
  },
);
