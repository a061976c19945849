import { frameworkText, PRB } from '../core/bundles';
import type { ChildWidget, ViewRecord } from './metadata';

export interface MultiWidget {
  layout: string;
  title: string;
  children: ChildWidget[];
  /** The children start closed. */
  isCollapsed: boolean;
}

const placeholder = (WIDGET_ID: string, WIDGET_DISPLAY_NM: string): ChildWidget => ({
  WIDGET_ID,
  WIDGET_DISPLAY_NM,
  NO_OF_ROWS: '',
  POSITION: '1',
});

/** What a container widget holds: the children that the user may see, or one that says why there are none. */
export function readMultiWidget({ MULTI_WIDGET_MD, CHILD_WIDGETS = [] }: ViewRecord): MultiWidget {
  const { LAYOUT = 'STACK', WIDGET_BUNDLE_KEY = '', WGT_DISPLAY_NM = '' } = MULTI_WIDGET_MD ?? {};
  /** The bank names them by a key, or as people read it. */
  const nameOf = (name = ''): string => PRB.getBundleValue(WIDGET_BUNDLE_KEY, name) || frameworkText(name);
  const title = nameOf(WGT_DISPLAY_NM);
  const entitled = CHILD_WIDGETS.filter(({ IS_ENTITLED }) => IS_ENTITLED === 'Y');
  const isCollapsed = CHILD_WIDGETS[0]?.INIT_COLLAPSED === 'Y';
  const named = (child: ChildWidget): ChildWidget => ({ ...child, WIDGET_DISPLAY_NM: nameOf(child.WIDGET_DISPLAY_NM) });
  if (entitled.length) return { layout: LAYOUT, title, children: entitled.map(named), isCollapsed };

  const missing = CHILD_WIDGETS.length
    ? placeholder('NOT_ENTITLED_WIDGET', 'Not Entitled Widget')
    : placeholder('NO_CHILD_WIDGET', 'No Child Widget Configured');
  return { layout: 'EMPTY', title, children: [named(missing)], isCollapsed: false };
}
