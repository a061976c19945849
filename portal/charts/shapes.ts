// The shapes of charts: positions and paths of slices, bars and lines for a drawing in SVG.

export interface Point {
  x: number;
  y: number;
}

export interface Box extends Point {
  width: number;
  height: number;
}

/** The point at an angle, from the centre. Angles begin at the right and go clockwise. */
const arcPoint = (radius: number, angle: number): Point => ({ x: radius * Math.cos(angle), y: radius * Math.sin(angle) });

const pointAt = ({ x, y }: Point, radius: number, angle: number): Point => {
  const from = arcPoint(radius, angle);
  return { x: x + from.x, y: y + from.y };
};

/** A slice between two angles, as a path. */
export function slicePath(centre: Point, radius: number, start: number, end: number): string {
  const turn = end - start;
  const sweep = turn < 0 ? 0 : 1;
  const arcTo = (angle: number, isLarge: boolean) => {
    const { x, y } = pointAt(centre, radius, angle);
    return `A${radius} ${radius} 0 ${isLarge ? 1 : 0} ${sweep} ${x} ${y}`;
  };
  const first = pointAt(centre, radius, start);
  // An arc that ends where it begins isn't drawn, so a whole circle needs two.
  const arcs = Math.abs(turn) < 2 * Math.PI ? [arcTo(end, Math.abs(turn) > Math.PI)] : [arcTo(start + turn / 2, false), arcTo(end, false)];
  return `M${centre.x} ${centre.y}L${first.x} ${first.y}${arcs.join('')}Z`;
}

export const sliceLabelAt = pointAt;

/** One bar for each value, side by side in the plot. A value below `min` hangs below the base line. */
export function barsOf(plot: Box, barWidth: number, values: readonly number[], max: number, min = 0): Box[] {
  const base = plot.y + plot.height;
  return values.map((value, index) => {
    const height = max === min ? 0 : (plot.height * (value - min)) / (max - min);
    return {
      x: plot.x + (plot.width * index) / values.length,
      y: height < 0 ? base : base - height,
      width: barWidth,
      height: Math.abs(height),
    };
  });
}

const stepsIn = (size: number, step: number): number[] =>
  step > 0 ? Array.from({ length: Math.floor(size / step) }, (_, index) => (index + 1) * step) : [];

/** The lines of the grid behind a plot: vertical ones from the left, horizontal ones from the bottom. */
export const gridOf = ({ x, y, width, height }: Box, stepX: number, stepY: number): { upright: number[]; across: number[] } => ({
  upright: stepsIn(width, stepX).map((step) => x + step),
  across: stepsIn(height, stepY).map((step) => y + height - step),
});
