/*
 * Shows a list of addresses beside a map made of image tiles, with a marker for each address whose
 * position is known. draw turns the rows into locations, sets up keys and dragging, and goes to
 * the first location that has a position. Two renderings share the state: drawAddresses fills the
 * view and holds the map element, drawMap fills that element. A change of centre or zoom needs
 * drawMap, and a change of the marked location needs both.
 */
import { html, render } from 'lit';
import { frameworkText } from '../../../core/bundles';
import { PLCR } from '../../../core/component-registry';
import { preferences, systemPreferences } from '../../../core/preferences';
import { icon } from '../../../elements/icons';
import { DataView } from '../../../elements/widgets/data-view';
import type { ListPage } from '../../../views/list-data';
import { deepest, tilesAround, toLocation, toPixels, type Location, type Point } from '../../../views/map-tiles';
import './map.css';

/**
 * Pixels that one arrow key moves the centre.
 */
const step = 80;
const steps: Record<string, Point> = {
  ArrowLeft: { x: -step, y: 0 },
  ArrowRight: { x: step, y: 0 },
  ArrowUp: { x: 0, y: -step },
  ArrowDown: { x: 0, y: step },
};

/** Addresses, and where they lie. The bank says whose map it is: nobody else learns what the user looks at. */
class MapView extends DataView {
  private readonly map = Object.assign(document.createElement('div'), { className: 'map', dir: 'ltr', tabIndex: 0, role: 'group' });
  /**
   * An observer also reports once when it begins to observe, so the map is drawn even if no
   * address has a position.
   */
  private readonly resizing = new ResizeObserver(() => this.drawMap());
  private locations: Location[] = [];
  private shown?: Location;
  /**
   * Counted in pixels at the present zoom, as toPixels gives them, so it must be scaled whenever
   * the zoom changes.
   */
  private centre: Point = { x: 128, y: 128 };
  private zoom = 0;

  protected override firstRows(): Promise<ListPage> {
    return this.source.all();
  }

  protected draw({ rows }: ListPage): void {
    if (!rows.length) return this.showEmpty();
    this.locations = rows.map(toLocation);
    this.map.ariaLabel = this.title;
    // Keys pressed on a marker or zoom button bubble up to here with another target, and must not
    // move the map.
    this.map.onkeydown = ({ key, target }) => key in steps && target === this.map && this.move(steps[key]);
    // Capturing the pointer starts a drag, which ends when the browser releases it. A press on a
    // button isn't captured, so that its click still reaches the button.
    this.map.onpointerdown = ({ target, pointerId }) => (target as Element).closest('button') ?? this.map.setPointerCapture(pointerId);
    this.map.onpointermove = ({ pointerId, movementX, movementY }) => {
      // The centre goes against the pointer, so the map follows it: 30 pixels to the right take 30
      // from centre.x.
      if (this.map.hasPointerCapture(pointerId)) this.move({ x: -movementX, y: -movementY });
    };
    // Comes first because it puts the map element into the view; outside the page it has no size
    // to draw for.
    this.drawAddresses();
    this.resizing.observe(this.map);
    const first = this.locations.find(({ at }) => at);
    if (first) this.loadAdressInMap(rows[this.locations.indexOf(first)]);
  }

  /** A map has nothing that could be written into a file. */
  override isDataAvailable(): boolean {
    return false;
  }

  /** Goes to the address, if it is known where it lies. */
  loadAdressInMap(record?: Record<string, unknown>): void {
    const location = record && toLocation(record);
    if (!location?.at) return;
    // Matched by the text of the address, so the first of several equal ones is marked. An address
    // that isn't in the list still moves the map, but marks nothing.
    this.shown = this.locations.find(({ address }) => address === location.address);
    // The preference is rounded and kept between 0 and deepest, so 3.6 becomes 4 if the tiles go
    // that deep.
    this.zoom = Math.max(0, Math.min(deepest, Math.round(preferences.getGoogleMapZoom())));
    this.centre = toPixels(location.at.latitude, location.at.longitude, this.zoom);
    this.drawMap();
    this.drawAddresses();
  }

  private drawAddresses(): void {
    const go =
      ({ address, at }: Location) =>
      () =>
        this.loadAdressInMap({ ADDRESS: address, LATITUDE: at?.latitude, LONGITUDE: at?.longitude });
    render(
      html` <div class="map-view">
        <ul>
          ${this.locations.map(
            (location) =>
              html` <li>
                <button type="button" ?disabled=${!location.at} aria-current=${String(location === this.shown)} @click=${go(location)}>
                  ${location.address}
                </button>
              </li>`,
          )}
        </ul>
        ${this.map}
      </div>`,
      this.element,
    );
  }

  private move({ x, y }: Point): void {
    this.centre = { x: this.centre.x + x, y: this.centre.y + y };
    this.drawMap();
  }

  private turn(by: number): void {
    const zoom = Math.max(0, Math.min(deepest, this.zoom + by));
    // One zoom step doubles or halves all pixel positions. A centre.x of 300 gets 300 added going
    // in and 150 taken off going out, so the same place stays in the middle. At either limit the
    // factor is 1 and nothing moves.
    const factor = 2 ** (zoom - this.zoom);
    this.zoom = zoom;
    this.move({ x: this.centre.x * (factor - 1), y: this.centre.y * (factor - 1) });
  }

  private drawMap(): void {
    const {
      centre,
      zoom,
      map: { clientWidth: width, clientHeight: height },
    } = this;
    const place = ({ x, y }: Point) => `left: ${Math.round(x)}px; top: ${Math.round(y)}px`;
    const tiles = tilesAround(centre, width, height, zoom, systemPreferences.getMapTileUrl());
    const marker = (location: Location) => {
      const { x, y } = toPixels(location.at!.latitude, location.at!.longitude, zoom);
      // The centre lies in the middle of the element: in a map 400 wide, a place 50 pixels right
      // of the centre stands at 250.
      const at = place({ x: x - centre.x + width / 2, y: y - centre.y + height / 2 });
      // A place without an address has nothing to tell.
      if (!location.address) return html`<i class="marker" style=${at}>${icon('pin')}</i>`;
      // Marks the location without moving the map, unlike a press in the list. The marker gets its
      // text from drawMap, the list its current entry from drawAddresses.
      const tell = () => {
        this.shown = location;
        this.drawMap();
        this.drawAddresses();
      };
      return html` <button type="button" class="marker" style=${at} aria-label=${location.address} @click=${tell}>
        ${icon('pin')}${location === this.shown ? html`<span>${location.address}</span>` : ''}
      </button>`;
    };
    render(
      html` ${tiles.map((tile) => html`<img src=${tile.address} alt="" draggable="false" style=${place(tile)} />`)}
        ${this.locations.filter(({ at }) => at).map(marker)}
        <div class="map-zoom">
          <button type="button" title=${frameworkText('LBL_ZOOM_IN')} @click=${() => this.turn(1)}>${icon('plus')}</button>
          <button type="button" title=${frameworkText('LBL_ZOOM_OUT')} @click=${() => this.turn(-1)}>${icon('minus')}</button>
        </div>`,
      this.map,
    );
  }

  override destroy(): void {
    super.destroy();
    this.resizing.disconnect();
  }
}

PLCR.registerCmp({ COMP_TYPE: 'MAP' }, MapView);
