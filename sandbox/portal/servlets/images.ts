/*
 * Draws small SVG pictures on request: map tiles labelled with their position, and cards in the
 * colour that belongs to the name. Unknown names get a 404.
 */
import type { Servlet } from '../portal-env';

const colours: Record<string, string> = {
  logo: '#0b5c6b',
  cheque: '#5b7f95',
  'card-1': '#0b5c6b',
  'card-2': '#7a4b9a',
  'card-3': '#b4552d',
  'card-4': '#2e7d4f',
};

/** A square of a map: streets of nowhere, with its place on it. */
const tile = (depth: string, x: string, y: string): string => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256">
  <rect width="256" height="256" fill="#eef1ec"/><path d="M0 96h256M160 0v256M0 200h160" stroke="#fff" stroke-width="12"/>
  <path d="M20 120h110v60H20z" fill="#cfe3c6"/><text x="8" y="20" font-size="12" fill="#889">${depth} / ${x} / ${y}</text>
</svg>`;

/** Pictures that the forms' metadata names. */
export const imageServlet: Servlet = (c) => {
  // The ending is optional: "logo.svg" and "logo" are the same picture.
  const name = c.req.param('name')?.replace(/\.svg$/, '') ?? '';
  const svg = (picture: string) => c.body(picture, 200, { 'content-type': 'image/svg+xml' });
  // Without a match all three stay undefined. They are strings, so depth "0" still counts as
  // found. Only digits can reach the tile's markup.
  const [, depth, x, y] = /^tile-(\d+)-(\d+)-(\d+)$/.exec(name) ?? [];
  if (depth) return svg(tile(depth, x, y));
  if (!Object.hasOwn(colours, name)) return c.notFound();
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200">
    <rect width="320" height="200" rx="16" fill="${colours[name]}"/>
    <circle cx="250" cy="60" r="28" fill="#fff" opacity=".35"/>
    <rect x="32" y="132" width="150" height="16" rx="8" fill="#fff" opacity=".7"/>
  </svg>`;
  return svg(picture);
};
