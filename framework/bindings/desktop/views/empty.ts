import { render } from 'lit';
import type { View, ViewConfig } from '../../../binding';
import { PLCR } from '../../../core/component-registry';
import { nothingHere } from '../../../elements/states';

/** Holds the place of what a product shows there later. */
class EmptyView implements View {
  constructor({ appendTO }: ViewConfig) {
    render(nothingHere(), appendTO);
  }

  reloadData(): void {}
  isDataAvailable = (): boolean => false;
  destroy(): void {}
}

PLCR.registerCmp({ COMP_TYPE: 'EMPTY' }, EmptyView);
