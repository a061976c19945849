// @vitest-environment jsdom
import { render } from 'lit';
import { expect, test } from 'vitest';
import { measureTextWith } from '../../framework/forms/text-width';
import { barChart } from './draw';
import { readElements } from './elements';
import { barGraphWidth, lineGraphWidth, readSeries } from './series';
import { barsOf, gridOf, slicePath } from './shapes';

/**
 * The base line of this plot is at y = 70, which is 20 + 50. The positions expected below are
 * counted from there.
 */
const plot = { x: 10, y: 20, width: 100, height: 50 };

// The three flags of an arc are its rotation, whether it is the larger one, and its direction.
// From π back to 0 the turn is negative, so the direction is 0, and exactly a half doesn't count
// as large.
test.each([
  ['more than a half', 0, 1.5 * Math.PI, ['0 1 1']],
  ['backwards', Math.PI, 0, ['0 0 0']],
  ['a whole circle', 0, 2 * Math.PI, ['0 0 1', '0 0 1']],
])('a slice: %s', (_, start, end, flags) => {
  expect([...slicePath({ x: 0, y: 0 }, 5, start, end).matchAll(/A5 5 (\d \d \d)/g)].map(([, found]) => found)).toEqual(flags);
});

test('bars stand on the base line, or hang from it', () => {
  // With 10 as the highest value, 10 fills the height of 50. The value -5 gives a height of -25,
  // so its bar begins at the base line, 70, and is 25 high. The second of two bars starts halfway:
  // 10 + 100 / 2 = 60.
  expect(barsOf(plot, 8, [10, -5], 10)).toEqual([
    { x: 10, y: 20, width: 8, height: 50 },
    { x: 60, y: 70, width: 8, height: 25 },
  ]);
  // Only whole steps get a line: 20 fits twice into the height of 50, which gives 70 - 20 and 70 -
  // 40.
  expect(gridOf(plot, 25, 20)).toEqual({ upright: [35, 60, 85, 110], across: [50, 30] });
});

test('data is one series or several, and nothing else', () => {
  expect([readSeries([1, 2]), readSeries([[1], [2]]), readSeries([])]).toEqual([[[1, 2]], [[1], [2]], []]);
  // The first member is a number, so one series is expected and the array at 1 is refused. In the
  // next case the position is counted within the inner series.
  expect(() => readSeries([1, [2]])).toThrow('Unexpected data type object at 1');
  expect(() => readSeries([[1, 'x']])).toThrow('Non-numeric value x at 1');
});

test.each([
  ['bar', 'rect', 2],
  ['line', 'path[fill=none]', 1],
  ['area', 'path[opacity]', 1],
] as const)('a chart of the kind %s is drawn, and has a text for screen readers', (chartType, shape, count) => {
  const place = document.createElement('div');
  const size = { chartX: 40, chartY: 20, chartW: 200, chartH: 100, chartCropX: 250, chartCropY: 150 };
  render(barChart({ ...size, chartType, data: [4, 8], label: ['<b>', 'Paid'], title: 'Invoices' }), place);
  expect(place.querySelectorAll(shape)).toHaveLength(count);
  // A division by zero or a missing value would show up in the markup as NaN.
  expect(place.innerHTML).not.toContain('NaN');
  expect(place.querySelector('svg')!.getAttribute('aria-label')).toBe('Invoices: <b> 4, Paid 8');
});

test('a graph is as wide as its texts need', () => {
  // Each character counts as 10 pixels. The label needs 20, and with the usual margin of 30 that
  // makes 50, which is raised to 70 and taken three times for two series. A margin of 31 gives 51,
  // which isn't raised: 3 * 51 = 153. The line needs 40 + 50, and its last 50 once more.
  measureTextWith((text) => text.length * 10);
  expect(barGraphWidth(['ab'], [[1, 2], [3]])).toBe(210);
  expect(barGraphWidth(['ab'], [[1, 2], [3]], 31)).toBe(153);
  expect(lineGraphWidth([1, 22])).toBe(140);
});

test('a drawing is made from its list, without unknown elements and attributes that run code', () => {
  const list = [
    {
      type: 'path',
      path: [
        ['M', 0, 0],
        ['L', 1, 2],
      ],
      fill: 'red',
    },
    { type: 'script', text: 'x' },
    null,
    { type: 'text', text: '<b>', onclick: 'x()' },
  ];
  // Unknown kinds and null are left out, and onclick is dropped while its element stays. Markup in
  // a text comes out escaped.
  expect(readElements(JSON.stringify(list)).map(({ outerHTML }) => outerHTML)).toEqual(
    [
      '<path xmlns="http://www.w3.org/2000/svg" d="M 0 0 L 1 2" fill="red"></path>',
      '<text xmlns="http://www.w3.org/2000/svg">&lt;b&gt;</text>',
    ].map((markup) => markup.replace(' xmlns="http://www.w3.org/2000/svg"', '')),
  );
});
