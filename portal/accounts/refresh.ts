import { findWidget } from '../../framework/views/shown-widgets';

/** Loads the visible lists again, after a change at the bank. */
export const refreshLists = (...widgets: string[]): void => {
  for (const widget of widgets) findWidget(widget)?.refresh({ REFRESH_DATA: 'Y' });
};
