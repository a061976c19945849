/*
 * Checks the map arithmetic: from coordinates to pixels, from an area to its squares, and when a
 * location gets a marker.
 */
import { expect, test } from 'vitest';
import { tilesAround, toLocation, toPixels } from './map-tiles';

test('a place stands where the maps of the web have it', () => {
  // The Brandenburg Gate in Berlin.
  const { x, y } = toPixels(52.5163, 13.3777, 15);
  expect([Math.floor(x / 256), Math.floor(y / 256)]).toEqual([17601, 10746]);
});

test('the squares cover the area, and the world goes on behind its edge', () => {
  const tiles = tilesAround({ x: 0, y: 256 }, 300, 200, 1, '/{z}/{x}/{y}');
  // The area starts at x -150, so its first column is -1, which wraps round to 1 in a world two
  // squares wide.
  expect(tiles.map(({ address }) => address)).toEqual(['/1/1/0', '/1/1/1', '/1/0/0', '/1/0/1']);
  expect(tiles[3]).toMatchObject({ x: 150, y: 100 });
});

// Zero is a real coordinate, but an empty text isn't, although Number('') is 0.
test.each([
  [0, 0, true],
  ['0', '32.5', true],
  ['30.1', '', false],
  [undefined, 31, false],
])('latitude %j, longitude %j: a marker is %s', (LATITUDE, LONGITUDE, isThere) => {
  expect(Boolean(toLocation({ ADDRESS: 'A', LATITUDE, LONGITUDE }).at)).toBe(isThere);
});
