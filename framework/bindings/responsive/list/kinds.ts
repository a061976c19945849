import type { ViewConfig } from '../../../binding';
import { PLCR } from '../../../core/component-registry';
import type { listView } from './list-view';

const groupings = {
  LIST: undefined,
  PAGING: undefined,
  GROUP: undefined,
  CLASSIC_GRID: undefined,
  PROPERTY: undefined,
  ADVGROUP: 'bank',
  TREEGRID: 'tree',
} as const;

/** One list shows all kinds. The framework finds it by the first key, products of such a portal by the second. */
export function registerLists(List: typeof listView): void {
  for (const [kind, grouping] of Object.entries(groupings)) {
    const view = class extends List {
      constructor(config: ViewConfig) {
        super(config, grouping);
      }
    };
    PLCR.registerCmp({ COMP_TYPE: kind }, view);
    PLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: kind }, view);
  }
}
