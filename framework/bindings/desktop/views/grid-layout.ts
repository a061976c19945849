import type { GridColumn } from '@vaadin/grid/vaadin-grid-column.js';
import type { ViewConfig } from '../../../binding';
import { savedState } from '../../../core/saved-state';
import { isOffered, placesOf, type Column, type Sort } from '../../../views/columns';
import type { Filter } from '../../../views/filters';
import { arrange, toState, type GridState, type Placed } from '../../../views/grid-state';

interface Arranged {
  sort: Sort;
  filters: readonly Filter[];
  currency: string;
}

const stateId = (widgetId: string, viewId = ''): string => `${widgetId}_${viewId}_GV`;

/** Drops the user's arrangement when the view itself was arranged anew, which then counts. */
export const forgetLayout = (widgetId: string, viewId?: string): void => savedState.clear(stateId(widgetId, viewId));

/** The columns as the user arranged them, and where that is kept. */
export class GridLayout {
  /** The columns as the user ordered them. */
  places: Placed[];
  /** The component moves its columns by itself, so they are always drawn in their first order. */
  readonly drawn: readonly Placed[];
  /** What was kept, as it was when the grid was made. */
  readonly saved?: Partial<GridState>;

  private readonly id: string;

  constructor(
    { widgetId = '', md: { VIEW_ID } }: Pick<ViewConfig, 'widgetId' | 'md'>,
    columns: readonly Column[],
    private readonly arranged: () => Arranged,
  ) {
    this.id = stateId(widgetId, VIEW_ID);
    this.saved = savedState.get<Partial<GridState>>(this.id);
    const { shown } = placesOf(columns);
    this.places = arrange(
      columns.filter(isOffered).map((column) => ({ id: column.COL_ID, isHidden: !shown.includes(column) })),
      this.saved ?? {},
    );
    this.drawn = this.places;
  }

  get shown(): Placed[] {
    return this.places.filter(({ isHidden }) => !isHidden);
  }

  get state(): GridState {
    const { sort, filters, currency } = this.arranged();
    return toState(this.places, sort, filters, currency);
  }

  save(): void {
    savedState.set(this.id, this.state);
  }

  /** Drops what was kept for this visit only. */
  forget(): void {
    savedState.clear(this.id);
  }

  hide(id: string, isHidden: boolean): void {
    this.places.find((place) => place.id === id)!.isHidden = isHidden;
    this.save();
  }

  /** `shown` names only the columns on show: the hidden ones keep their places between them. */
  reorder(shown: readonly string[]): void {
    const byId = new Map(this.places.map((place) => [place.id, place]));
    const next = shown.flatMap((id) => byId.get(id) ?? []).values();
    this.places = this.places.map((place) => (place.isHidden ? place : next.next().value!));
    this.save();
  }

  keepWidths(elements: readonly GridColumn[]): void {
    for (const place of this.places) {
      const { flexGrow = 1, width } = elements.find(({ path }) => path === place.id) ?? {};
      if (!flexGrow) place.width = width ?? undefined;
    }
    this.save();
  }
}
