import type { Params, Row } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { VWEC } from '../../views/multi-view';
import { showWidget } from '../widgets/show-widget';
import { openWindow } from './window';

interface LookupRequest {
  widgetId: string;
  title: string;
  /** Adds to each request for rows: filters, and what the form knows. */
  params(sofar: Params): Params;
  choose(row: Row): void;
}

/**
 * Lets the user choose a row of one of the bank's lists: by a double click, by Enter on it, or with the button below for the one that is
 * marked.
 */
export function openLookup({ widgetId, title, params, choose }: LookupRequest): void {
  const [content, bar, button] = [document.createElement('div'), document.createElement('footer'), document.createElement('button')];
  let marked: Row | undefined;
  const take = (row: Row) => {
    window.close();
    choose(row);
  };
  Object.assign(button, {
    type: 'button',
    disabled: true,
    textContent: frameworkText('LBL_SELECT'),
    onclick: () => marked && take(marked),
  });
  bar.append(button);
  const window = openWindow({ title, width: 635, content, bar });
  const widget = showWidget(content, { WIDGET_ID: widgetId }, { extraParamsHandler: params });
  widget.registerListener(VWEC.ROW_CHOSEN, take);
  const mark = ([row]: readonly Row[]) => {
    marked = row;
    button.disabled = !row;
  };
  widget.registerListener(VWEC.ROW_CLICK, mark);
  // Another order or filter takes the mark away.
  widget.registerListener(VWEC.CHOICE, mark);
}
