import { URLhashencryption } from '../../core/client-metadata/url-hash';
import { PLCR } from '../../core/component-registry';
import { CommManager } from '../../core/message-bus';
import { preferences } from '../../core/preferences';
import { workspaceMetadata } from '../../core/workspaces';
import { ApplicationContainer, master, openWorkspace, type Head, type Look } from '../desktop/shell';
import { AppDock } from './dock';
import { HashManager, type HashData } from './hash-state';
import { TabHeader } from './header';
import { leaveUppermost } from './uppermost';

/** The page's regions, with the header of the user's layout. The address keeps the workspace. */
export class Viewport extends ApplicationContainer {
  declare private hash: HashManager;

  /** Whose header and footer the page has. */
  protected get layout(): string {
    return preferences.getLayout();
  }

  protected makeHash(): HashManager {
    return new HashManager({ password: URLhashencryption.getGeneratedPassword() });
  }

  override initialize(): void {
    const dock = new AppDock();
    workspaceMetadata.setAppDock(dock);
    this.hash = this.makeHash();
    super.initialize();
    document.body.dataset.useragent = navigator.userAgent.toLowerCase();
    const footer = Object.assign(document.createElement('footer'), { id: 'FOOTER_DIV' });
    document.getElementById('application-container')!.append(footer);
    footer.append(dock.element);
    this.make('APPLICATION_FOOTER');
    this.keepInAddress();
  }

  /** So that the browser's Back leads to the workspace before, and a reload to this one. */
  private keepInAddress(): void {
    const { hash } = this;
    // Where the user is when the address says nothing.
    const first = this.look.hasCards ? master : (workspaceMetadata.getWorkspaces()[0]?.WORKSPACE_ID ?? '');
    let shown = '';
    CommManager.registerHandler('onWorkspaceSwitch', 'vyr.HashManager', undefined, ({ CURRENT_WORKSPACE_ID }: Record<string, string>) => {
      shown = CURRENT_WORKSPACE_ID;
      if (shown !== (hash.getHashData().WORKSPACE_ID ?? first)) hash.updateHash({ WORKSPACE_ID: shown });
    });
    CommManager.registerHandler('hashupdated', 'viewport', undefined, ({ WORKSPACE_ID = first }: HashData) => {
      if (!WORKSPACE_ID || WORKSPACE_ID === shown) return;
      // Whoever goes back from a window or a menu means that, not the workspace behind it.
      if (shown && leaveUppermost()) hash.updateHash({ WORKSPACE_ID: shown });
      else openWorkspace(String(WORKSPACE_ID));
    });
  }

  /** A strip above the content fits any width. */
  protected override get look(): Look {
    return { hasCards: super.look.hasCards, place: 'top' };
  }

  protected override get startsIn(): string | undefined {
    return this.hash.getHashData().WORKSPACE_ID as string | undefined;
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
