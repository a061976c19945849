import { PLCR } from '../../core/component-registry';
import { preferences } from '../../core/preferences';
import { workspaceMetadata } from '../../core/workspaces';
import { ApplicationContainer, type Head, type Look } from '../desktop/shell';
import { AppDock } from './dock';
import { TabHeader } from './header';

/** The page's regions, with the header of the user's layout. */
export class Viewport extends ApplicationContainer {
  /** The layout whose header and footer the page has. */
  protected get layout(): string {
    return preferences.getLayout();
  }

  override initialize(): void {
    const dock = new AppDock();
    workspaceMetadata.setAppDock(dock);
    super.initialize();
    document.body.dataset.useragent = navigator.userAgent.toLowerCase();
    const footer = Object.assign(document.createElement('footer'), { id: 'FOOTER_DIV' });
    document.getElementById('application-container')!.append(footer);
    footer.append(dock.element);
    this.make('APPLICATION_FOOTER');
  }

  /** A strip above the content fits any width. */
  protected override get look(): Look {
    return { hasCards: super.look.hasCards, place: 'top' };
  }

  protected override makeHeader(): Head {
    const element = Object.assign(document.createElement('header'), { id: 'HEADER_DIV' });
    // The header looks for its region in the page.
    document.body.append(element);
    const header = this.make('APPLICATION_HEADER') ?? new TabHeader({ parentElem: '#HEADER_DIV', headerMenus: this.headerMenus });
    return { element, showTitle: (title) => header.showTitle?.(title) };
  }

  /** What is registered for the layout fills its region of the page. */
  private make(COMPONENT: 'APPLICATION_HEADER' | 'APPLICATION_FOOTER'): Partial<TabHeader> | undefined {
    const key = { COMPONENT, LAYOUT: this.layout };
    const Region = PLCR.hasCmp(key) ? PLCR.getCmp(key) : undefined;
    return (
      Region &&
      new Region({ parentElem: COMPONENT === 'APPLICATION_HEADER' ? '#HEADER_DIV' : '#FOOTER_DIV', headerMenus: this.headerMenus })
    );
  }
}
