/*
 * Turns the JSON text in a view's metadata into menu entries. The text is parsed once per call;
 * the nodes are then walked from the top down, and a branch survives only where a tool in it has a
 * registered handler. Pressing an entry hands that handler the view's state.
 */
import type { MenuEntry } from '../binding';
import { getTextFromBundle } from '../core/bundles';
import { asList, withoutGaps } from '../core/lists';
import { LOGGER } from '../core/logger';
import { systemPreferences } from '../core/preferences';
import { VACTH } from '../core/registries';
import { tellText } from '../forms/dialogs';
import type { ListSource } from './list-data';
import type { ViewMetadata } from './metadata';
import type { MultiView } from './multi-view';

interface ToolNode {
  MENU_ID: string;
  DISPLAY_NAME?: string;
  child_nodes?: ToolNode[];
}

function readTools({ FLD_CUSTOM_TOOLS_LIST: text }: ViewMetadata): ToolNode[] {
  try {
    return text ? asList<ToolNode>(withoutGaps(JSON.parse(text))) : [];
  } catch (error) {
    LOGGER.error("The tools of the view can't be read", error);
    // A text that can't be parsed costs the view these tools and nothing else.
    return [];
  }
}

/** The tools that the bank lists for this view and a product carries out. Each learns of the view and of the element that was pressed. */
export function customTools(widget: MultiView, md: ViewMetadata, toolScope: HTMLElement): MenuEntry[] {
  const run = (id: string) => () => {
    if (systemPreferences.isSimulationModeOperation()) return tellText('LBL_SIMULATION_MODE_FEATURE_NO_SUPPORT');
    // Read at the press, not when the menu is built, so the handler gets the state and parameters
    // of that moment.
    const view = widget.viewObj as { source?: ListSource; isDataAvailable(): boolean } | undefined;
    VACTH.executeHandler(id, {
      ...widget.vmd,
      isDataAvailable: view?.isDataAvailable() ?? false,
      baseParams: view?.source?.params(),
      toolScope,
    });
  };
  const entry = ({ MENU_ID: id, DISPLAY_NAME = id, child_nodes: inner = [] }: ToolNode): MenuEntry[] => {
    const label = getTextFromBundle(md.FLD_BUNDLE_KEY ?? '', DISPLAY_NAME);
    const children = inner.flatMap(entry);
    if (children.length) return [{ label, children }];
    // A group whose tools all lack handlers vanishes: with two such children, children is empty
    // but inner.length is 2, so the result is [].
    return !inner.length && VACTH.has(id) ? [{ label, run: run(id) }] : [];
  };
  return readTools(md).flatMap(entry);
}
