import { html, type TemplateResult } from 'lit';
import { userName, userPicture } from '../../elements/user-picture';
import { popup } from './popup';

class userPicturePopup extends popup {
  populateBusinessData(): TemplateResult {
    return html`<div class="vq-user-info-max">
      ${userPicture('vq-maximize-userimg')}<strong><bdi>${userName()}</bdi></strong>
    </div>`;
  }
}

export function showUserPicture({ currentTarget }: Event): void {
  const POPUP_DETAILS = { POPUP_ID: 'popupUserImg', HEADER: 'Y', POPUP_HEIGHT: 480, ROUNDED_CORNERS: 'Y' };
  new userPicturePopup({ elem: currentTarget as HTMLElement, popupConfigData: { POPUP_DETAILS } }).raiseEvent('vyrtap');
}
