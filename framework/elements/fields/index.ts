/*
 * Connects the type names found in form descriptions with the classes that draw them.
 * registerFields installs the field rules, hands the binding its month maker, fills the registry
 * of form items and that of larger components, and supplies the function that measures text.
 * makeItem later looks classes up by xtype in the form registry, so registration must come before
 * the first form is drawn. Loading the module already creates a canvas, which needs a document.
 */
import type { FormItem } from '../../binding';
import { binding } from '../../core/binding';
import { PLCR, type Class } from '../../core/component-registry';
import { VFCR } from '../../core/registries';
import { measureTextWith } from '../../forms/text-width';
import { makeMonth } from '../month';
import { vyrButton, vyrHyperlink } from './actions';
import { StaticAmountField, StaticRateField, vyrAmountField, vyrNumberField, vyrRateField } from './amount';
import { vyrDateField, vyrStaticDateField } from './date';
import { vyrImagePanel, vyrLogo, vyrTitle } from './display';
import { vyrHtmlEditor } from './editor';
import { vyrExternalPlugin } from './external';
import './fields.css';
import { formWrapper } from './form';
import { formView } from './form-view';
import { vyrCheckBoxGroup, vyrRadioGroup } from './groups';
import { vyrHiddenField } from './hidden';
import type { DrawnConfig } from './item';
import { vyrEditableLookup } from './lookup';
import { vyrCompositeField, vyrFieldSet } from './panels';
import { vyrLazzyFormPanel } from './rows';
import { useFieldRules, type FieldRules } from './rules';
import { vyrComboBox } from './select';
import { vyrItemSelector } from './selector';
import { vyrSpinnerField } from './spinner';
import { vyrLabel, vyrLine, vyrMandatoryText, vyrStaticText } from './static';
import { vyrAutoSuggest } from './suggest';
import { TabPanel } from './tabs';
import { vyrPassword, vyrTextArea, vyrTextField } from './text';
import { UploadBox } from './upload-box';
import { vyrFileUploadPanel } from './upload-panel';
import { vyrWidgetPanel } from './widget-panel';

/**
 * Several names may share a class: 'vyr-checkbox' is drawn as a group of boxes, and four kinds of
 * panel as a field set. Names that makeItem translates first need no entry;
 * 'vyr-radiogroupstaticfield', for example, arrives here as 'vyr-radiogroup' in reading mode.
 */
const fields: Record<string, Class<DrawnConfig, FormItem>> = {
  'vyr-textfield': vyrTextField,
  'vyr-passwordfield': vyrPassword,
  'vyr-textarea': vyrTextArea,
  'vyr-statictextarea': vyrStaticText,
  'vyr-staticfield': vyrStaticText,
  'vyr-displayfield': vyrStaticText,
  'vyr-htmleditor': vyrHtmlEditor,
  'vyr-hidden': vyrHiddenField,
  'vyr-amountfield': vyrAmountField,
  'vyr-staticamountfield': StaticAmountField,
  'vyr-numberfield': vyrNumberField,
  'vyr-ratefield': vyrRateField,
  'vyr-staticratefield': StaticRateField,
  'vyr-datefield': vyrDateField,
  'vyr-staticdatefield': vyrStaticDateField,
  'vyr-spinnerfield': vyrSpinnerField,
  'vyr-combobox': vyrComboBox,
  'vyr-autoSuggest': vyrAutoSuggest,
  'vyr-editablelookup': vyrEditableLookup,
  'vyr-checkboxgroup': vyrCheckBoxGroup,
  'vyr-radiogroup': vyrRadioGroup,
  'vyr-checkbox': vyrCheckBoxGroup,
  'vyr-itemselector': vyrItemSelector,
  'vyr-label': vyrLabel,
  'vyr-line': vyrLine,
  'vyr-mandatoryText': vyrMandatoryText,
  'vyr-conditionalMandatoryText': vyrMandatoryText,
  'vyr-title': vyrTitle,
  'vyr-logo': vyrLogo,
  'vyr-imagepanel': vyrImagePanel,
  'vyr-button': vyrButton,
  'vyr-hyperlink': vyrHyperlink,
  'vyr-externalplugin': vyrExternalPlugin,
  'vyr-compositefield': vyrCompositeField,
  'vyr-fieldset': vyrFieldSet,
  'vyr-panel': vyrFieldSet,
  'vyr-infopanel': vyrFieldSet,
  'vyr-formpanel': vyrFieldSet,
  'vyr-tabpanel': TabPanel,
  'vyr-lazzyformpanel': vyrLazzyFormPanel,
  'vyr-fileuploadpanel': vyrFileUploadPanel,
  'vyr-widgetpanel': vyrWidgetPanel,
};
/**
 * Never attached to the page; one context serves all measurements.
 */
const canvas = document.createElement('canvas').getContext('2d')!;

/** The items that every binding draws alike, and those that this one draws its own way. */
export function registerFields(rules: FieldRules, own: typeof fields = {}): void {
  useFieldRules(rules);
  // Only forms show a month.
  binding().makeMonth = makeMonth;
  // The binding's own entries are spread last, so they win: an own 'vyr-label' replaces vyrLabel,
  // while a name that isn't in the table adds a kind.
  for (const [COMP_TYPE, field] of Object.entries({ ...fields, ...own })) VFCR.registerFormCmp({ COMP_TYPE }, field);
  PLCR.registerCmp({ COMP_TYPE: 'UPLOAD_BOX' }, UploadBox);
  PLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, formWrapper);
  PLCR.registerCmp({ COMP_TYPE: 'FORM' }, formView);
  measureTextWith((text) => {
    // The font is read anew for each text, so a changed page font counts at once. It must be set
    // before measuring, since a canvas doesn't take over the page's font by itself.
    canvas.font = getComputedStyle(document.body).font;
    return canvas.measureText(text).width;
  });
}
