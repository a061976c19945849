import { html, svg, type TemplateResult } from 'lit';

/** Outlines on a field of 24 by 24. */
const outlines = {
  menu: 'M4 7h16M4 12h16M4 17h10',
  back: 'M14.5 5.5 8 12l6.5 6.5',
  close: 'M6 6l12 12M18 6 6 18',
  down: 'M6 9.5l6 6 6-6',
  up: 'M6 14.5l6-6 6 6',
  top: 'M6 5h12M6 16.5l6-6 6 6',
  bottom: 'M6 19h12M6 7.5l6 6 6-6',
  next: 'M9.5 5.5 16 12l-6.5 6.5',
  approve: 'M4 12.5l5 5L20 6.5',
  alert: 'M6 16v-5a6 6 0 1 1 12 0v5l2 2H4zM10 21h4',
  refresh: 'M19 12a7 7 0 1 1-2.2-5.1M19.5 4v4h-4',
  help: 'M9.2 9.3a2.9 2.9 0 1 1 3.9 2.9c-.8.4-1.1.9-1.1 1.8M12 17.5v.1',
  print: 'M7 9V4h10v5M7 17H4v-8h16v8h-3M7 14h10v6H7z',
  download: 'M12 4v11M7 10.5l5 5 5-5M5 20h14',
  chart: 'M5 20V11M12 20V4M19 20v-6',
  more: 'M12 5.5v.1M12 12v.1M12 18.5v.1',
  maximise: 'M9 4H4v5M15 4h5v5M9 20H4v-5M15 20h5v-5',
  move: 'M12 4v16M4 12h16M9.5 6.5 12 4l2.5 2.5M9.5 17.5 12 20l2.5-2.5M6.5 9.5 4 12l2.5 2.5M17.5 9.5 20 12l-2.5 2.5',
  add: 'M12 5v14M5 12h14',
  home: 'M4 11.5 12 5l8 6.5M6 10v9h4.5v-5h3v5H18v-9',
  key: 'M14.5 3.5a6 6 0 1 1-3.6 10.8L9 16.2H6.8v2.3H4v-3l5-5a6 6 0 0 1 5.5-7zM16 8v.1',
  logout: 'M14 4H5v16h9M10 12h10M16.5 8l4 4-4 4',
  calendar: 'M5 6h14v14H5zM5 10.5h14M9 3.5V7M15 3.5V7',
  minus: 'M6 12h12',
  plus: 'M6 12h12M12 6v12',
  file: 'M7 3.5h7l4 4v13H7zM14 3.5v4h4',
  attach: 'M12 16V5M7.5 9.5 12 5l4.5 4.5M5 19h14',
  picture: 'M4 5h16v14H4zM4 16l5-5 4 4 2.5-2.5L20 17M15 9v.1',
  settings: 'M4 7h9M17 7h3M15 5v4M4 17h3M11 17h9M9 15v4',
  pin: 'M9 4h6l-1 6 3.5 3.5h-11L10 10zM12 13.5V20',
  unpin: 'M4 9v6l6-1 3.5 3.5v-11L10 10zM13.5 12H20',
  search: 'M10.5 4.5a6 6 0 1 1 0 12 6 6 0 0 1 0-12zM15 15l5 5',
} as const;
export type IconName = keyof typeof outlines;

/** A picture beside a text, or in its place. Without a text the caller has to name it. */
export const icon = (name: IconName): TemplateResult =>
  html` <svg class="icon icon-${name}" viewBox="0 0 24 24" aria-hidden="true">${svg`<path d=${outlines[name]} />`}</svg>`;

/** What stands for something that has no picture. In Arabic nearly every name begins with its article, in Dutch some with an apostrophe. */
export const initialOf = (label: string): string => [...label.replace(/^(ال|[^\p{L}\p{N}]+)(?=.)/u, '')][0];
