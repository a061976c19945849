import { asList } from '../../core/lists';
import type { View, ViewConfig } from '../../binding';
import { PLCR, type Class } from '../../core/component-registry';
import { VFR } from '../../forms/definitions';
import { lastingActions } from './row-actions';

/** The view of the metadata's kind, drawn into `appendTO`. Nothing for a kind that the phone doesn't have. */
export function buildView(config: ViewConfig): View | undefined {
  const { md, appendTO } = config;
  const kind = md.FLD_VIEW_TYPE ?? '';
  const ViewClass = PLCR.getCmp({ COMP_TYPE: kind }) as Class<ViewConfig, View> | undefined;
  if (!ViewClass) return undefined;
  if (kind === 'FORM') {
    // The form is asked for at once, as a list's rows are. If that fails, the form finds out itself.
    void VFR.getFormMetadata(md.FLD_DATA_SRC_ID ?? '', true).catch(() => {});
    const view = new ViewClass({ ...config, formId: md.FLD_DATA_SRC_ID });
    appendTO.append(view.renderFormView!().getFormView(), ...asList(lastingActions(md, config.appEvents)));
    return view;
  }
  if (kind === 'APP') {
    const view = new ViewClass({ ...config, viewMD: md });
    appendTO.append(view.getGroupViewComponent!());
    return view;
  }
  // The list kinds draw themselves.
  return new ViewClass(config);
}
