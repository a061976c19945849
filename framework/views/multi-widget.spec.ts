/*
 * Checks which children a container widget shows, and which placeholder takes their place when
 * none is entitled or none exists.
 */
import { expect, test } from 'vitest';
import { readMultiWidget } from './multi-widget';

const child = (WIDGET_ID: string, IS_ENTITLED: string) => ({ WIDGET_ID, IS_ENTITLED });
const MULTI_WIDGET_MD = { LAYOUT: 'TAB', WGT_DISPLAY_NM: 'Today' };

// One entitled child is enough to keep the bank's layout; otherwise it becomes EMPTY.
test.each([
  [[child('A', 'N'), child('B', 'Y')], 'TAB', 'B'],
  [[child('A', 'N')], 'EMPTY', 'NOT_ENTITLED_WIDGET'],
  [[], 'EMPTY', 'NO_CHILD_WIDGET'],
])('of %o the user sees', (CHILD_WIDGETS, layout, shown) => {
  const widget = readMultiWidget({ MULTI_WIDGET_MD, CHILD_WIDGETS });
  expect([widget.title, widget.layout, widget.children.map(({ WIDGET_ID }) => WIDGET_ID)]).toEqual(['Today', layout, [shown]]);
});
