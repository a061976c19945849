import type { Params } from '../../binding';
import { Observable } from '../../core/events';
import type { ViewMetadata } from '../../views/model';
import type { MultiView } from '../../views/multi-view';
import type { portlet } from './frame';

/** What a tool of a widget's header acts on. */
export interface ToolCall {
  md: ViewMetadata;
  widgetID: string;
  /** Where a widget stands twice, its ID doesn't tell which is meant. */
  frame?: portlet;
  workspaceID?: string;
  layoutID?: string;
  appEvents?: MultiView;
  extraParams?: Params;
}

/**
 * The widgets' event bus. Clicked elements raise their event with themselves as its argument, a header's tool raises its
 * own name in small letters ("refresh", "collapse", "excel") with a `ToolCall`.
 */
export const widgetListener = new Observable();
