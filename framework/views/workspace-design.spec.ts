/*
 * Checks the design functions on small designs. fill() adds the widgets 1, 2, 3 and so on without
 * naming a side, and drawn() writes the result with a bar between columns: "14|25|3" has 1 above 4
 * in the first. The functions return new designs, so one serves as the start of many changes.
 */
import { expect, test } from 'vitest';
import {
  addWidget,
  countOf,
  emptyDesign,
  getLayoutData,
  moveWidget,
  percentages,
  removeWidget,
  setColumnCount,
  type Design,
} from './workspace-design';

const widget = (WGT_INDEX: number) => ({ WGT_INDEX: String(WGT_INDEX), WIDGET_ID: `W${WGT_INDEX}`, WIDGET_NAME: '' });
const fill = (columns: number, count: number) =>
  Array.from({ length: count }, (_, at) => widget(at + 1)).reduce((design, each) => addWidget(design, each), emptyDesign(columns));
const drawn = ({ columns }: Design) => columns.map((column) => column.map(({ WGT_INDEX }) => WGT_INDEX).join('')).join('|');

// Of 700, 180 and 250 are rounded down to 25 and 35, and the widest takes the remaining 40. Among
// equals the first counts as the widest.
test.each([
  [[180, 250, 270], '25,35,40'],
  [[240, 230, 230], '36,32,32'],
  [[1, 1], '50,50'],
  [[1, 1, 1], '34,33,33'],
  [[7], '100'],
])('%j is shared as %s', (shares, text) => {
  expect(percentages(shares).join()).toBe(text);
});

test('widgets fill the emptiest column, move around, and none is lost with a column', () => {
  const design = fill(3, 5);
  expect(drawn(design)).toBe('14|25|3');
  expect(drawn(moveWidget(design, 4, 'left'))).toBe('1|25|34');
  // Right of the last column comes the first, and 3 keeps its place 0, above 1.
  expect(drawn(moveWidget(design, 3, 'right'))).toBe('314|25|');
  expect([drawn(moveWidget(design, 1, 'up')), drawn(moveWidget(design, 1, 'down')), drawn(moveWidget(design, 4, 'down'))]).toEqual([
    '14|25|3',
    '41|25|3',
    '14|25|3',
  ]);
  // In a single column the center's widgets lead: 25, then 14, then 3.
  expect([1, 2].map((count) => drawn(setColumnCount(design, count)))).toEqual(['25143', '14|253']);
  // The second of two columns becomes the center of three.
  expect(drawn(setColumnCount(setColumnCount(fill(1, 2), 2), 3))).toBe('|12|');
  expect(drawn(removeWidget(design, 2))).toBe('14|5|3');
});

test('what the bank got comes back as it was', () => {
  const sent = getLayoutData(fill(2, 3));
  expect(sent).toMatchObject({
    PROPORTION: '50,50',
    LAYOUT_CATAGORY: 'TWO-COLUMN',
    CHILD_WIDGETS: { LEFT: [{ WIDGET_ID: 'W1' }, { WIDGET_ID: 'W3' }], CENTER: [], RIGHT: [{ WIDGET_ID: 'W2' }] },
  });
  const read = addWidget(emptyDesign(countOf(sent.LAYOUT_CATAGORY)), widget(2), 'RIGHT');
  expect(drawn(read)).toBe('|2');
});
