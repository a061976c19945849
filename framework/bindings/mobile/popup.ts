import { Component } from '../../core/component';
import { layer } from '../../elements/widgets/layer';

export interface PopupDetails {
  POPUP_ID: string;
  /** "Y": with a header bar. */
  HEADER?: string;
  /** At most so many pixels; 400 when empty. */
  POPUP_WIDTH?: string | number;
  POPUP_HEIGHT?: string | number;
  /** "Y": with rounded corners. */
  ROUNDED_CORNERS?: string;
  BOTTOM_BAR_BUTTONS?: unknown;
  SHOWBUTTONS?: string;
  EDITABLE?: string;
  CLOSABLE?: string;
  CLOSE_BTN_POS?: string;
}

export interface PopupConfig {
  elem: HTMLElement;
  popupConfigData: { POPUP_DETAILS: PopupDetails };
}

const pixels = (size?: string | number): string => `${size || 400}px`;

/** A popup that the server describes. Its own event "vyrtap" opens and closes it; subclasses fill its content. */
export class popup extends Component {
  declare elem: HTMLElement;
  declare popupMetaData: PopupDetails;
  declare header?: string;
  declare bottomBar?: unknown;
  declare showbuttons?: string;
  declare editable?: string;
  declare closable?: string;
  declare closeButtonPos?: string;

  constructor({ elem, popupConfigData: { POPUP_DETAILS } }: PopupConfig) {
    const { HEADER, BOTTOM_BAR_BUTTONS, SHOWBUTTONS, EDITABLE, CLOSABLE, CLOSE_BTN_POS } = POPUP_DETAILS;
    super({
      elem,
      popupMetaData: POPUP_DETAILS,
      header: HEADER,
      bottomBar: BOTTOM_BAR_BUTTONS,
      showbuttons: SHOWBUTTONS,
      editable: EDITABLE,
      closable: CLOSABLE,
      closeButtonPos: CLOSE_BTN_POS,
    });
    this.registerListener('vyrtap', () => this.toggle());
  }

  override initialize(): void {
    const { POPUP_ID, POPUP_WIDTH, POPUP_HEIGHT, ROUNDED_CORNERS } = this.popupMetaData;
    const element = new layer({
      eleType: 'div',
      id: POPUP_ID,
      popover: 'auto',
      class: ROUNDED_CORNERS === 'Y' ? 'ui-popup ui-corner-all' : 'ui-popup',
      style: { maxWidth: pixels(POPUP_WIDTH), maxHeight: pixels(POPUP_HEIGHT) },
    });
    this.addItem(element);
    if (this.header === 'Y') this.addPart('ui-header ui-corner-top');
    this.addPart('ui-content ui-corner-bottom');
    this.elem.append(element.getLayer());
    this.populateBusinessData();
  }

  /** The content area is the last item. */
  populateBusinessData(): void {}

  toggle(): void {
    (this.items[0] as layer).getLayer().togglePopover();
  }

  override destroy(): void {
    (this.items[0] as layer).getLayer().remove();
    super.destroy();
  }

  private addPart(classes: string): void {
    const part = new layer({ eleType: 'div', class: classes });
    (this.items[0] as layer).addLayer(part);
    this.addItem(part);
  }
}
