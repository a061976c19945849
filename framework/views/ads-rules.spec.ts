/*
 * Checks how a rule's operator and operand are read, how an actual value is held against them, and
 * how the product for an ads view is found.
 */
import { expect, test } from 'vitest';
import { workspaceMetadata } from '../core/workspaces';
import { getAdsTargetProductCode, getQualiferValue, isRuleQualified, isRuleQualified_date } from './ads-rules';

test.each([
  ['(AMOUNT<>0)', '<>0'],
  ['(AMOUNT <= 500 )', '<=500'],
  ['(AMOUNT)', null],
])('%s holds %s', (rule, qualifier) => {
  expect(getQualiferValue(rule)).toBe(qualifier);
});

// Numbers compare by size and texts by character, so 10 is above 9 but '10' sorts before '9'. The
// operand x becomes NaN, which no >= test meets, and a qualifier without an operator is not met.
test.each([
  [7, '>=5', true],
  [5, '<5', false],
  [5, '<=5', true],
  ['5', '=5', true],
  [4, '<>4', false],
  [10, '>9', true],
  ['10', '>9', false],
  [1, '>x', false],
  [1, '1', false],
])('%j %s: %s', (actual, qualifier, isMet) => expect(isRuleQualified(actual, qualifier)).toBe(isMet));

// As plain text '31/12/2026' would sort after '01/01/2027'; the first case is met only because
// both are compared as dates.
test.each([
  ['31/12/2026', '<01/01/2027', true],
  ['01/02/2026', '>=01/02/2026', true],
  ['01/02/2026', '<>01/02/2026', false],
])('%s %s: %s', (day, qualifier, isMet) => {
  expect(isRuleQualified_date(day, qualifier)).toBe(isMet);
});

test("ads without a place of first priority are for the workspace's product", () => {
  const workspace = {
    WORKSPACE_ID: 'PAY',
    WORKSPACE_DISPLAY_NM: '',
    OD_PRODUCT: 'PAYMNT',
    CHILD_LAYOUTS: [{ LAYOUT_ID: 'L', LAYOUT_DISPLAY_NM: '', OD_PRODUCT: 'TRADE' }],
  };
  workspaceMetadata.setWorkspaces([workspace]);
  const data = (PRIORITY: string) => ({
    ADS_TARGET_MAP_DATA: [{ ADS_VIEW_ID: 'ADS', PRIORITY, ADS_TARGET_TYPE: 'LAY', ADS_TARGET_ID: 'L' }],
  });
  expect(getAdsTargetProductCode('ADS', data('2'))).toBe('PAYMNT');
  expect(getAdsTargetProductCode('ADS', data('1'))).toBe('TRADE');
});
