import { render } from 'lit';
import type { MenuEntry } from '../../binding';
import { Component } from '../../core/component';
import { CommManager } from '../../core/message-bus';
import { preferences } from '../../core/preferences';
import { showPreferences } from '../../elements/preferences';
import { loadUserPicture, userPicture } from '../../elements/user-picture';
import { toUsersDate } from '../../forms/formats';
import { headerMenu } from '../desktop/menu';
import { logoutUser } from './logout';
import { tmplLayer } from './templates';

const editPicture = (changed: () => void): void =>
  void import('../desktop/change-picture').then(({ changePicture }) => changePicture(changed));

/** Who is there, what they may do anywhere, and the way out: drawn by a template, which marks what can be pressed. */
export class TabHeader extends Component {
  declare parentElem: string;
  declare headerMenus?: MenuEntry[];
  declare private place: HTMLElement;

  /** The header's markup, where it isn't the template's. */
  protected get markup(): string | undefined {
    return undefined;
  }

  override initialize(): void {
    const layer = new tmplLayer('tabHeader');
    const [brand] = document.title.split(' – ').slice(-1);
    layer.tmplOpts = { brand, user: preferences.getLoggedInUserName(), lastLogin: toUsersDate(preferences.getLastLoginDateTime()) };
    this.place = document.querySelector<HTMLElement>(this.parentElem)!;
    layer.draw(this.place, this.markup);
    render(headerMenu(this.headerMenus ?? []), this.item('vq_menus'));
    this.place.onclick = ({ target }) => this.press((target as Element).closest<HTMLElement>('[data-item-id]')?.dataset.itemId);
    addEventListener('scroll', () => this.shrink(), { passive: true });
    this.drawPicture();
    void loadUserPicture().then(() => this.drawPicture());
  }

  getHeaderDOM = (): HTMLElement => this.place;

  private item(id: string): HTMLElement {
    // A bank's own template may do without some of them.
    return this.place.querySelector<HTMLElement>(`[data-item-id="${id}"]`) ?? document.createElement('i');
  }

  private press(id = ''): void {
    const actions: Record<string, () => void> = {
      vq_pref: showPreferences,
      vq_logout: logoutUser,
      vq_picedit: () => editPicture(() => this.drawPicture()),
      vq_password: () => CommManager.raiseEvent('changepasswordtap'),
    };
    actions[id]?.();
  }

  private drawPicture(): void {
    render(userPicture(), this.item('vq_picedit'));
  }

  /**
   * The further down the user is, the smaller the header. That moves the page, so the header grows again only well above: else neither
   * would rest.
   */
  private shrink(): void {
    const { classList } = this.place.querySelector('.vq-al-tab__header') ?? this.place;
    if (scrollY > 0 && scrollY <= 200) return;
    const isMinimal = scrollY > (classList.contains('vq-nav-minimal') ? 300 : 400);
    classList.toggle('vq-nav-minimal', isMinimal);
    classList.toggle('vq-nav-medium', scrollY > 200 && !isMinimal);
  }

  showTitle(title: string): void {
    const [bank] = document.title.split(' – ').slice(-1);
    document.title = [title, bank].join(' – ');
    this.item('vq-workspace__name').textContent = title;
  }
}
