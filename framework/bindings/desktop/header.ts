/*
 * Draws the header of the portal into one element that it keeps for good: the bank's name, the
 * title, the menus, and the user with a menu of their own. Whatever changes, be it the title or
 * the picture, ends in the same `draw`, which renders the whole template again from the current
 * state. The document's title serves as the store of the bank's name, so `showTitle` and `draw`
 * must agree on how it is put together.
 */
import { html, render, type TemplateResult } from 'lit';
import type { MenuEntry } from '../../binding';
import { frameworkText } from '../../core/bundles';
import { CommManager } from '../../core/message-bus';
import { toUsersDate } from '../../forms/formats';
import { preferences } from '../../core/preferences';
import { VFLR } from '../../core/registries';
import { showPreferences } from '../../elements/preferences';
import { loadUserPicture, userPicture } from '../../elements/user-picture';
import { headerMenu, menuButton } from './menu';
import { askToLogOut } from './session';

/** Where the names of the workspaces lie far from their content, the header has the title of the one on show. */
const withTitle = ['APP', 'CARD', 'EXCARD'];

/**
 * Made anew at each drawing. The settings appear only if their form is registered by then.
 */
const userMenu = (redraw: () => void): MenuEntry[] => [
  {
    label: frameworkText('LBL_CHANGE_PICTURE'),
    icon: 'picture',
    // The code for changing the picture is loaded at the press, and gets `redraw` so that it can
    // have the header show the new one.
    run: () => void import('./change-picture').then(({ changePicture }) => changePicture(redraw)),
  },
  ...(VFLR.isKnown('UPDATE_PREF_FORM') ? [{ label: frameworkText('LBL_SETTINGS'), icon: 'settings', run: showPreferences } as const] : []),
  { label: frameworkText('LBL_CHANGE_PASSWORD'), icon: 'key', run: () => CommManager.raiseEvent('changepasswordtap') },
  { label: frameworkText('LBL_SIGNOUT'), icon: 'logout', run: askToLogOut },
];

/** Many users press the name, and mean the picture beside it, which opens the menu. */
const openUserMenu = ({ currentTarget }: MouseEvent): void => ((currentTarget as HTMLElement).nextElementSibling as HTMLElement).click();

/** Who is there, what they may do anywhere, and the way out. */
export class Header {
  readonly element = Object.assign(document.createElement('header'), { id: 'HEADER_DIV' });
  private readonly menu: TemplateResult;
  private title = '';

  constructor(menus: readonly MenuEntry[] = []) {
    // Built once and used in every drawing, so a handler that adds something to the menus runs a
    // single time.
    this.menu = headerMenu(menus);
    this.draw();
    // The header stands without waiting for the picture, and is drawn again when that has been
    // loaded.
    void loadUserPicture().then(() => this.draw());
  }

  showTitle(title: string): void {
    // The last part is the bank's name and is kept: "Accounts – Bank" becomes "Loans – Bank", not
    // "Loans – Accounts – Bank".
    const [bank] = document.title.split(' – ').slice(-1);
    document.title = [title, bank].join(' – ');
    this.title = title;
    this.draw();
  }

  private draw(): void {
    render(
      html` <strong class="brand">${document.title.split(' – ').at(-1)}</strong>
        <h1 id="wstitle" class=${withTitle.includes(preferences.getLayout()) ? '' : 'for-readers'}>${this.title}</h1>
        ${this.menu}
        <p @click=${openUserMenu}>
          <bdi>${preferences.getLoggedInUserName()}</bdi>
          <small>${frameworkText('LBL_LAST_LOGIN')} <bdi dir="ltr">${toUsersDate(preferences.getLastLoginDateTime())}</bdi></small>
        </p>
        ${menuButton(
          'MENU_HEADER_PIC_LAYOUT',
          frameworkText('LBL_USER'),
          userMenu(() => this.draw()),
          userPicture(),
        )}`,
      this.element,
    );
  }
}
