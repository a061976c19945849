import type { Params, Row } from '../../binding';
import { VWEC } from '../../views/multi-view';
import { showWidget } from '../widgets/show-widget';
import { openWindow } from './window';

export interface LookupRequest {
  widgetId: string;
  title: string;
  /** Adds to each request for rows: filters, and what the form knows. */
  params(sofar: Params): Params;
  choose(row: Row): void;
}

/** Lets the user choose a row of one of the bank's lists: by a double click, or by Enter on it. */
export function openLookup({ widgetId, title, params, choose }: LookupRequest): void {
  const content = document.createElement('div');
  const window = openWindow({ title, width: 635, content });
  showWidget(content, { WIDGET_ID: widgetId }, { extraParamsHandler: params }).registerListener(VWEC.ROW_CHOSEN, (row: Row) => {
    window.close();
    choose(row);
  });
}
