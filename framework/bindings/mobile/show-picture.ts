import { html } from 'lit';
import { frameworkText } from '../../core/bundles';
import { userName, userPicture } from '../../elements/user-picture';
import { openPanel } from './dialog';

export function showUserPicture(): void {
  openPanel({
    id: 'popupUserImg',
    kind: 'popup',
    label: frameworkText('LBL_USER'),
    isTitled: false,
    content: html`<div class="vq-user-info-max">
      ${userPicture('vq-maximize-userimg')}<strong><bdi>${userName()}</bdi></strong>
    </div>`,
  });
}
