// Maps are made of squares. With each step of the zoom, a square shows half as much in each direction.

const tileSize = 256;
export const deepest = 19;

export interface Point {
  x: number;
  y: number;
}

/** Pixels from the upper left corner of a world of that depth. */
export function toPixels(latitude: number, longitude: number, zoom: number): Point {
  const world = tileSize * 2 ** zoom;
  const sine = Math.sin((Math.max(-85.05, Math.min(85.05, latitude)) * Math.PI) / 180);
  return { x: world * (longitude / 360 + 0.5), y: world * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)) };
}

export interface Tile extends Point {
  address: string;
}

/** The squares that fill an area around its centre, with their places in it. East and west of the world lies the world again. */
export function tilesAround(centre: Point, width: number, height: number, zoom: number, address: string): Tile[] {
  const count = 2 ** zoom;
  const [left, top] = [centre.x - width / 2, centre.y - height / 2];
  const [firstColumn, firstRow] = [Math.floor(left / tileSize), Math.floor(top / tileSize)];
  const tiles: Tile[] = [];
  for (let column = firstColumn; column * tileSize < left + width; column++) {
    for (let row = Math.max(0, firstRow); row < count && row * tileSize < top + height; row++) {
      const place: Record<string, number> = { z: zoom, x: ((column % count) + count) % count, y: row };
      tiles.push({
        x: column * tileSize - left,
        y: row * tileSize - top,
        address: address.replace(/\{([xyz])\}/g, (_, name: string) => String(place[name])),
      });
    }
  }
  return tiles;
}

export interface Location {
  address: string;
  /** Without it the map has no marker. */
  at?: { latitude: number; longitude: number };
}

const isGiven = (value: unknown): boolean =>
  value !== undefined && value !== null && String(value).trim() !== '' && Number.isFinite(Number(value));

export function toLocation({ ADDRESS, LATITUDE, LONGITUDE }: Record<string, unknown>): Location {
  const isPlace = isGiven(LATITUDE) && isGiven(LONGITUDE);
  return { address: String(ADDRESS ?? ''), at: isPlace ? { latitude: Number(LATITUDE), longitude: Number(LONGITUDE) } : undefined };
}
