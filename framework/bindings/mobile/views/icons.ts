/*
 * Draws a list of icon buttons, each with its label below, and hands the tapped icon's record to
 * the caller's listener. Construction draws at once: the configuration is parsed if it is text,
 * and lit renders the buttons into a new element at the end of the parent.
 */
import { html, render } from 'lit';
import { PRB } from '../../../core/bundles';
import { entriesOf } from '../../../core/lists';
import { decode, isString } from '../../../core/vyr';
import { initialOf } from '../../../elements/icons';
import { firstText } from '../../../views/columns';
import './views.css';

interface IconRecord {
  ICON_ID: string;
  LABEL: string;
  ICON_CLS?: string;
}
export interface IconConfig {
  /** Bundle of the labels; without it they are the framework's. */
  BUNDLE_KEY?: string;
  ICONS?: IconRecord | IconRecord[];
}

interface IconViewConfig {
  /** The configuration, or its JSON text. */
  icondata: IconConfig | string;
  parentElem: HTMLElement;
  /** Gets the tapped icon's record. */
  iconlistener(icon: IconRecord): void;
  additionalClass?: string;
}

/** Icons with their names below, as on a phone's own screen. */
export class IconView {
  constructor(private readonly config: IconViewConfig) {
    this.createIconControl();
  }

  /**
   * Each call appends a control of its own and leaves earlier ones standing.
   */
  createIconControl(): void {
    const { icondata, parentElem, iconlistener, additionalClass = '' } = this.config;
    // A configuration that is null, also as JSON text, gives no bundle and no icons instead of
    // throwing.
    const { BUNDLE_KEY, ICONS } = (isString(icondata) ? decode<IconConfig>(icondata) : icondata) ?? {};
    const control = document.createElement('div');
    parentElem.append(control);
    const picture = (record: IconRecord) => {
      // An empty bundle key counts as none. A LABEL of PAY is passed as LBL_PAY first, then as PAY
      // itself.
      const label = firstText(BUNDLE_KEY || PRB.getFWBundleKey(), `LBL_${record.LABEL}`, record.LABEL);
      return html` <li>
        <button type="button" @click=${() => iconlistener(record)}>
          <i class=${record.ICON_CLS ?? ''} aria-hidden="true">${initialOf(label)}</i><span>${label}</span>
        </button>
      </li>`;
    };
    render(
      html`<ul class="vq-icons ${additionalClass}">
        ${entriesOf(ICONS).map(picture)}
      </ul>`,
      control,
    );
  }
}
