import { savedState } from '../../core/saved-state';
import { workspaceMetadata, type WidgetRecord } from '../../core/workspaces';

/** How the user has arranged a layout: the widgets' places, which are closed, and the width of the columns. */
export interface Arrangement {
  shares?: readonly number[];
  /** The widgets that the user has collapsed or expanded, by ID. The others are as the bank has them. */
  collapsed?: Record<string, boolean>;
  widgets?: Pick<WidgetRecord, 'WIDGET_ID' | 'BLOCK_POSITION' | 'POSITION' | 'CLOSED_IND'>[];
}

const nameOf = (layoutId: string): string => `layout-${layoutId}`;

/** Puts what the user has changed into the bank's records, so that it outlives a reload. */
export function readArrangement(layoutId: string): Arrangement {
  const arrangement = savedState.get<Arrangement>(nameOf(layoutId)) ?? {};
  for (const { WIDGET_ID, ...place } of arrangement.widgets ?? []) workspaceMetadata.updateWidgetDef(layoutId, WIDGET_ID, place);
  return arrangement;
}

export const keepArrangement = (layoutId: string, arrangement: Arrangement): void => savedState.set(nameOf(layoutId), arrangement);
