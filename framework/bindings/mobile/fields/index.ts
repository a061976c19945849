/*
 * Fills the component registries with the phone's field classes and supplies the text measurement
 * that forms use. All of it happens on import, so this module has to be loaded before a form looks
 * up a component by its type. The fields themselves come from the neighbouring modules; here they
 * are only tied to their type names.
 */
import { measureTextWith } from '../../../forms/text-width';
import { PLCR, type Class } from '../../../core/component-registry';
import { VFCR } from '../../../core/registries';
import type { FormItem } from '../../../binding';
import '../form-container';
import { vyrButton, vyrHyperlink } from './actions';
import { StaticAmountField, vyrAmountField } from './amount';
import { vyrDateField, vyrStaticDateField } from './date';
import { vyrImagePanel, vyrLogo, vyrTitle } from './display';
import { vyrHtmlEditor } from './editor';
import { vyrExternalPlugin } from './external';
import './fields.css';
import { vyrCheckBoxGroup, vyrRadioGroup } from './groups';
import { vyrHiddenField } from './hidden';
import type { DrawnConfig } from './item';
import { vyrCompositeField, vyrFieldSet } from './panels';
import { vyrLazzyFormPanel } from './rows';
import { vyrComboBox } from './select';
import { vyrSpinnerField } from './spinner';
import { vyrLabel, vyrStaticText } from './static';
import { vyrAutoSuggest, vyrEditableLookup } from './suggest';
import { TabPanel } from './tabs';
import { vyrPassword, vyrTextArea, vyrTextField } from './text';
import { UploadBox } from './upload-box';
import { vyrFileUploadPanel } from './upload-panel';
import { vyrWidgetPanel } from './widget-panel';

/**
 * Several types may share a class: fieldset, panel and formpanel all make a vyrFieldSet. The keys
 * are the exact lookup names, odd spellings and capitals included.
 */
const fields: Record<string, Class<DrawnConfig, FormItem>> = {
  'vyr-textfield': vyrTextField,
  'vyr-passwordfield': vyrPassword,
  'vyr-textarea': vyrTextArea,
  'vyr-statictextarea': vyrStaticText,
  'vyr-staticfield': vyrStaticText,
  'vyr-htmleditor': vyrHtmlEditor,
  'vyr-hidden': vyrHiddenField,
  'vyr-amountfield': vyrAmountField,
  'vyr-staticamountfield': StaticAmountField,
  'vyr-datefield': vyrDateField,
  'vyr-staticdatefield': vyrStaticDateField,
  'vyr-spinnerfield': vyrSpinnerField,
  'vyr-combobox': vyrComboBox,
  'vyr-autoSuggest': vyrAutoSuggest,
  'vyr-editablelookup': vyrEditableLookup,
  'vyr-checkboxgroup': vyrCheckBoxGroup,
  'vyr-radiogroup': vyrRadioGroup,
  'vyr-label': vyrLabel,
  'vyr-title': vyrTitle,
  'vyr-logo': vyrLogo,
  'vyr-imagepanel': vyrImagePanel,
  'vyr-button': vyrButton,
  'vyr-hyperlink': vyrHyperlink,
  'vyr-externalplugin': vyrExternalPlugin,
  'vyr-compositefield': vyrCompositeField,
  'vyr-fieldset': vyrFieldSet,
  'vyr-panel': vyrFieldSet,
  'vyr-formpanel': vyrFieldSet,
  'vyr-tabpanel': TabPanel,
  'vyr-lazzyformpanel': vyrLazzyFormPanel,
  'vyr-fileuploadpanel': vyrFileUploadPanel,
  'vyr-widgetpanel': vyrWidgetPanel,
};
for (const [COMP_TYPE, field] of Object.entries(fields)) VFCR.registerFormCmp({ COMP_TYPE }, field);
// This one goes into PLCR, apart from the form fields, which are registered in VFCR.
PLCR.registerCmp({ COMP_TYPE: 'UPLOAD_BOX' }, UploadBox);

/**
 * One canvas serves every measurement and is never added to the page.
 */
const canvas = document.createElement('canvas').getContext('2d')!;
measureTextWith((text) => {
  // Read anew each time, so a changed page font counts at once; without it the canvas would
  // measure in its own default font. Text styled differently from the body comes out wider or
  // narrower than measured.
  canvas.font = getComputedStyle(document.body).font;
  return canvas.measureText(text).width;
});
