/** A widget that a workspace can be made of. */
export interface CatalogueWidget {
  WIDGET_ID: string;
  WIDGET_NAME: string;
  SHORT_DESC?: string;
  PRODUCT_CATEGORY?: string;
  /** Tells the widgets apart: a whole number, perhaps as text. */
  WGT_INDEX: string | number;
}

export interface Design {
  /** From where reading starts. Each holds its widgets from top to bottom. */
  columns: CatalogueWidget[][];
  /** How wide the columns are, in any unit. */
  shares: number[];
}

type Side = 'LEFT' | 'CENTER' | 'RIGHT';
/** What the columns are called, by their number. */
const sides: Record<number, Side[]> = { 1: ['CENTER'], 2: ['LEFT', 'RIGHT'], 3: ['LEFT', 'CENTER', 'RIGHT'] };
const categories = ['ONE-COLUMN', 'TWO-COLUMN', 'THREE-COLUMN'];

export const countOf = (category = ''): number => Math.max(1, categories.indexOf(category) + 1);

const evenly = (count: number): number[] => Array.from({ length: count }, () => 1);
export const emptyDesign = (count = 1): Design => ({ columns: evenly(count).map(() => []), shares: evenly(count) });

export const indexOf = ({ WGT_INDEX }: Pick<CatalogueWidget, 'WGT_INDEX'>): number => parseInt(String(WGT_INDEX), 10);
export const chosenIn = ({ columns }: Design): Set<number> => new Set(columns.flat().map(indexOf));

/** Puts the widget into the named column, else into the one with the fewest widgets. */
export function addWidget({ columns, shares }: Design, widget: CatalogueWidget, side?: string): Design {
  const fewest = columns.reduce((found, column, at) => (column.length < columns[found].length ? at : found), 0);
  const named = sides[columns.length].indexOf(side as Side);
  return { shares, columns: columns.with(named < 0 ? fewest : named, [...columns[named < 0 ? fewest : named], widget]) };
}

export const removeWidget = ({ columns, shares }: Design, index: number): Design => ({
  shares,
  columns: columns.map((column) => column.filter((widget) => indexOf(widget) !== index)),
});

export type Step = 'up' | 'down' | 'left' | 'right';

/** Moves a widget by one place. Behind the last column comes the first. */
export function moveWidget(design: Design, index: number, step: Step): Design {
  const { columns, shares } = design;
  const from = columns.findIndex((column) => column.some((widget) => indexOf(widget) === index));
  const at = columns[from].findIndex((widget) => indexOf(widget) === index);
  const aside = { up: 0, down: 0, left: -1, right: 1 }[step];
  const place = Math.max(0, at + { up: -1, down: 1, left: 0, right: 0 }[step]);
  const to = (from + aside + columns.length) % columns.length;
  const rest = removeWidget(design, index).columns;
  return { shares, columns: rest.with(to, rest[to].toSpliced(place, 0, columns[from][at])) };
}

/** With fewer columns no widget is lost: those of a removed column follow in one that stays. */
export function setColumnCount({ columns, shares }: Design, count: number): Design {
  if (columns.length === count) return { columns, shares };
  const [left, center = [], right = []] = columns.length > 1 ? columns : [[], ...columns];
  const made: Record<number, CatalogueWidget[][]> = {
    1: [[...center, ...left, ...right]],
    2: [left, [...center, ...right]],
    3: [left, center, right],
  };
  return { columns: made[count], shares: evenly(count) };
}

/** Whole percentages that add up to 100: the widest column takes what the others leave. */
export function percentages(shares: readonly number[]): number[] {
  const total = shares.reduce((sum, share) => sum + share, 0);
  const whole = shares.map((share) => Math.floor((100 * share) / total));
  const widest = shares.indexOf(Math.max(...shares));
  return whole.with(widest, 100 - whole.reduce((sum, share, at) => (at === widest ? sum : sum + share), 0));
}

/** The design as the bank takes it. */
export function getLayoutData({ columns, shares }: Design) {
  const CHILD_WIDGETS: Record<Side, object[]> = { LEFT: [], CENTER: [], RIGHT: [] };
  columns.forEach((column, at) => {
    CHILD_WIDGETS[sides[columns.length][at]] = column.map(({ WIDGET_ID, WGT_INDEX, PRODUCT_CATEGORY }) => ({
      WIDGET_ID,
      WGT_INDEX,
      PRODUCT_CATEGORY,
    }));
  });
  return { PROPORTION: percentages(shares).join(), CHILD_WIDGETS, LAYOUT_CATAGORY: categories[columns.length - 1] };
}
