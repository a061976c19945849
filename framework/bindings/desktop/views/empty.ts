/*
 * Registers a view that draws a no-data message once, when it is constructed. It loads nothing, so
 * reloading changes nothing and it reports at all times that it has no data.
 */
import { render } from 'lit';
import type { View, ViewConfig } from '../../../binding';
import { PLCR } from '../../../core/component-registry';
import { empty } from '../../../elements/widgets/data-view';
import { noDataMessage } from '../../../views/templates';

/** Holds the place of what a product shows there later. */
class EmptyView implements View {
  constructor({ appendTO, md }: ViewConfig) {
    render(empty(noDataMessage(md)), appendTO);
  }

  reloadData(): void {}
  isDataAvailable = (): boolean => false;
  destroy(): void {}
}

PLCR.registerCmp({ COMP_TYPE: 'EMPTY' }, EmptyView);
