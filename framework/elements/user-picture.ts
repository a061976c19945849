import { html, type TemplateResult } from 'lit';
import { getDomainUrl } from '../core/hybrid-config';
import { preferences } from '../core/preferences';

/** An address, or the picture itself. */
let picture = '';
export const userName = (): string => preferences.getLoggedInUserName() || (localStorage.getItem('user') ?? '');

/** The user's picture, or their first letter. */
export const userPicture = (look = ''): TemplateResult =>
  picture
    ? html`<img class=${look} src=${picture} alt="" />`
    : html`<span class=${look} aria-hidden="true">${userName().slice(0, 1).toUpperCase()}</span>`;

export const usePicture = (address: string): void => void (picture = address);

/** The reply's body is the picture itself. A user without one keeps the default picture. */
export async function loadUserPicture(): Promise<void> {
  try {
    const reply = await fetch(`${getDomainUrl()}UserPictureServlet`, { credentials: 'include' });
    const bytes = new Uint8Array(await reply.arrayBuffer());
    if (!reply.ok || !bytes.length) return;
    const image = new Image();
    image.src = `data:image/png;base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`;
    // A refusal is no picture.
    await image.decode();
    usePicture(image.src);
  } catch {
    // The default picture stays.
  }
}
