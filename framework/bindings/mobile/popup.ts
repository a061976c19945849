import type { TemplateResult } from 'lit';
import { Component } from '../../core/component';
import { openPanel } from './dialog';

interface PopupDetails {
  POPUP_ID: string;
  /** "Y": with its name above the content. */
  HEADER?: string;
  /** At most so many pixels; 400 when empty. */
  POPUP_WIDTH?: string | number;
  POPUP_HEIGHT?: string | number;
  /** "Y": with rounded corners. */
  ROUNDED_CORNERS?: string;
  /** "N": the user can't put it away. */
  CLOSABLE?: string;
  /** Further settings, which the content reads. */
  BOTTOM_BAR_BUTTONS?: unknown;
  SHOWBUTTONS?: string;
  EDITABLE?: string;
  CLOSE_BTN_POS?: string;
}

interface PopupConfig {
  /** The element that the popup belongs to, and has its name from. */
  elem: HTMLElement;
  popupConfigData: { POPUP_DETAILS: PopupDetails };
}

/** Stands in the middle of the screen, as its details describe it. Its own event "vyrtap" opens it; each kind fills its content. */
export abstract class popup extends Component {
  declare elem: HTMLElement;
  declare popupMetaData: PopupDetails;

  constructor({ elem, popupConfigData: { POPUP_DETAILS } }: PopupConfig) {
    super({ elem, popupMetaData: POPUP_DETAILS });
    this.registerListener('vyrtap', () => this.open());
  }

  abstract populateBusinessData(): TemplateResult;

  private open(): void {
    const { POPUP_ID, HEADER, POPUP_WIDTH, POPUP_HEIGHT, ROUNDED_CORNERS, CLOSABLE } = this.popupMetaData;
    const { style } = openPanel({
      id: POPUP_ID,
      label: this.elem.ariaLabel ?? '',
      kind: 'popup',
      isTitled: HEADER === 'Y',
      content: this.populateBusinessData(),
      mayLeave: () => CLOSABLE !== 'N',
      onClosed: () => this.destroy(),
    }).element;
    style.maxWidth = `${POPUP_WIDTH || 400}px`;
    style.maxHeight = `min(${POPUP_HEIGHT || 400}px, 100dvh - 64px)`;
    if (ROUNDED_CORNERS !== 'Y') style.borderRadius = '0';
  }
}
