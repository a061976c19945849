import { findWidget } from '../../framework/views/charts';

/** Lists on show read their rows anew: the bank knows something that they don't. */
export const refreshLists = (...widgets: string[]): void => {
  for (const widget of widgets) findWidget(widget)?.refresh({ REFRESH_DATA: 'Y' });
};
