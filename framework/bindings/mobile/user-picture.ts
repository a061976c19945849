import { html, type TemplateResult } from 'lit';
import { frameworkText } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { openPanel } from './dialog';

let picture = '';
const userName = (): string => localStorage.getItem('user') ?? '';

/** The user's picture, or their first letter. */
export const userPicture = (): TemplateResult =>
  picture ? html`<img src=${picture} alt="" />` : html`<span aria-hidden="true">${userName().slice(0, 1).toUpperCase()}</span>`;

/** The reply's body is the picture itself. Whoever has none keeps the default one. */
export async function loadUserPicture(): Promise<void> {
  try {
    const reply = await fetch(`${getDomainUrl()}UserPictureServlet`, { credentials: 'include' });
    const bytes = new Uint8Array(await reply.arrayBuffer());
    if (!reply.ok || !bytes.length) return;
    picture = `data:image/png;base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`;
  } catch {
    // The default picture stays.
  }
}

export function showUserPicture(): void {
  openPanel({
    id: 'popupUserImg',
    kind: 'popup',
    label: frameworkText('LBL_USER'),
    isTitled: false,
    content: html`<div class="vq-user-info-max">
      ${picture ? html`<img class="vq-maximize-userimg" src=${picture} alt="" />` : html`<span class="initial" aria-hidden="true">${userName().slice(0, 1).toUpperCase()}</span>`}
      <strong><bdi>${userName()}</bdi></strong>
    </div>`,
  });
}
