import type { Params } from '../../binding';
import { portlet } from '../../elements/widgets/frame';
import { showLastingActions } from '../../elements/widgets/row-actions';
import { formTool } from '../desktop/toolbar';
import { drawHeader } from '../desktop/views/header';

/** A widget's frame: its title, the bank's tools, and what can be done about its view. Users don't move it. */
export class StackPortlet extends portlet {
  protected override get toolNames(): string[] {
    return [...super.toolNames, ...formTool(this.widgetMD)];
  }

  override showView(extraParams: Params): void {
    // A list says by itself where it stands.
    if (this.widgetMD.FLD_VIEW_TYPE === 'CHART') Object.assign(extraParams, this.viewPlace);
    super.showView(extraParams);
    showLastingActions(this.getItem(0).getLayer(), this.widgetMD, this.viewConf);
    drawHeader(this);
  }
}
