// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FormModel } from '../../forms/model';
import { vyrCheckBoxGroup, vyrRadioGroup } from './groups';
import type { DrawnConfig } from './item';
import { vyrItemSelector } from './selector';

/**
 * Neither of these codes is FAX, so 'EMAIL,FAX' must come out as the text of one option and the
 * bare code of the other.
 */
const both = { EMAIL: 'E-mail', POST: 'Post' };
test.each([
  [vyrCheckBoxGroup, both, 'EMAIL,FAX', 'E-mail FAX'],
  [vyrRadioGroup, both, 'FAX', 'FAX'],
  [vyrItemSelector, both, ['EMAIL', 'FAX'], 'E-mail FAX'],
  // One of two fields between which the user has chosen the other.
  [vyrRadioGroup, { DEBAMT: 'The debit amount is fixed' }, '1', ''],
  [vyrCheckBoxGroup, { Y: 'Keep for the next payment' }, 'N', ''],
])(
  'whoever reads a form also sees a choice that the list no longer has, but no code for "not chosen": %o',
  (Group, texts, value, shown) => {
    const addData = Object.entries(texts).map(([rawKey, rawValue]) => ({ rawKey, rawValue }));
    // The texts serve as keys, because a group shows the key itself when the bundle has no text
    // for it. For the first case that makes rawKeys E-mail and Post, rawValues EMAIL and POST.
    const options = { rawKeys: Object.values(texts), rawValues: Object.keys(texts), addData };
    const model = new FormModel({ preData: { SEND_BY: value } });
    const field = new Group({ itemId: 'SEND_BY', mode: 'view', ...options, model, fm: {} } as unknown as DrawnConfig);
    const element = field.getComponentDOM();
    // Groups mark a choice by a checked input within its option; the other selector finds values
    // that are drawn as plain text.
    const chosen = [...element.querySelectorAll('.option:has(:checked), .static-value')];
    expect(chosen.map(({ textContent }) => textContent.trim().replace(/\s+/g, ' ')).join(' ')).toBe(shown);
  },
);
