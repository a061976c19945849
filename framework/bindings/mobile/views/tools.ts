import { widgetListener, type ToolCall } from '../widget-listener';

// The tools of a widget's header that leave the view as it is. What they need is loaded at the first tap.
const tools = ['pdf', 'excel', 'csv', 'jpgexport', 'print', 'help', 'switchchart'] as const;
export type Tool = (typeof tools)[number];

for (const tool of tools) {
  widgetListener.registerListener(tool, (call: ToolCall) => void import('./run-tool').then(({ runTool }) => runTool(tool, call)));
}
