// @vitest-environment jsdom
import { expect, test } from 'vitest';
import { FormModel } from '../../forms/model';
import { vyrCheckBoxGroup, vyrRadioGroup } from './groups';
import type { DrawnConfig } from './item';
import { vyrItemSelector } from './selector';

test.each([
  [vyrCheckBoxGroup, 'EMAIL,FAX', 'E-mail FAX'],
  [vyrRadioGroup, 'FAX', 'FAX'],
  [vyrItemSelector, ['EMAIL', 'FAX'], 'E-mail FAX'],
])('whoever reads a form also sees a choice that the list no longer has: %o', (Group, value, shown) => {
  const options = { rawKeys: ['E-mail'], rawValues: ['EMAIL'], addData: [{ rawKey: 'EMAIL', rawValue: 'E-mail' }] };
  const model = new FormModel({ preData: { SEND_BY: value } });
  const field = new Group({ itemId: 'SEND_BY', mode: 'view', ...options, model, fm: {} } as unknown as DrawnConfig);
  const element = field.getComponentDOM();
  const chosen = [...element.querySelectorAll('.option:has(:checked), .static-value')];
  expect(chosen.map(({ textContent }) => textContent.trim().replace(/\s+/g, ' ')).join(' ')).toBe(shown);
});
