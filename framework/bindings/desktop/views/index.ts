/*
 * Registers a subclass of GridView for each list type with that type's options already filled in,
 * so that whoever creates one by its type needs to pass only the config.
 */
import type { ViewConfig } from '../../../binding';
import { PLCR } from '../../../core/component-registry';
import { GridView, type GridOptions } from './grid';

/** One grid shows all kinds of lists. */
const kinds: Record<string, GridOptions> = {
  LIST: {},
  PAGING: {},
  PROPERTY: {},
  CLASSIC_GRID: { perPage: 45, forgets: true },
  GROUP: { grouping: 'here' },
  ADVGROUP: { grouping: 'bank' },
  TREEGRID: { grouping: 'tree' },
};

for (const [COMP_TYPE, options] of Object.entries(kinds)) {
  PLCR.registerCmp(
    { COMP_TYPE },
    class extends GridView {
      constructor(config: ViewConfig) {
        super(config, options);
      }
    },
  );
}
