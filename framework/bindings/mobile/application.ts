import { Component } from '../../core/component';
import { workspaceMetadata } from '../../core/workspaces';
import { showLoading } from '../../elements/loading';
import { layer } from '../../elements/widgets/layer';
import { initFastButtons } from './fast-button';
import { header } from './header';
import { promptUserLogOut } from './logout';
import { loadUserPicture } from '../../elements/user-picture';
import { drawWorkspaceMenu } from './workspace-menu';
import { workspacehandler, type WorkspaceHost } from './workspaces';

/** The portal on the phone: a header, the workspace below it, and the menu that slides in. Made once, when the metadata is there. */
export class ApplicationContainer extends Component implements WorkspaceHost {
  declare wsManagerConfig: object;

  constructor(config: object) {
    super({ wsManagerConfig: config });
    this.createItems();
  }

  createItems(): void {
    const container = new layer({ eleType: 'div', id: 'application-container' });
    const bar = new header({ parentElem: container.getLayer() });
    const content = new layer({ eleType: 'main', id: 'CONTENT_DIV' });
    for (const item of [container, bar, content]) this.addItem(item);
    container.addLayer(bar.getElement());
    container.addLayer(content);
    document.body.replaceChildren(container.getLayer());
    showLoading();

    const workspaces = workspaceMetadata.getWorkspaces();
    workspacehandler.createWorkspaces(workspaces, this);
    // Drawn while the bank looks for the first rows.
    drawWorkspaceMenu(workspaces);
    initFastButtons(container.getLayer());
    void loadUserPicture().then(() => bar.draw());
  }

  getAppContainer(): HTMLElement {
    return (this.items[0] as layer).getLayer();
  }

  getWSHeader(): header {
    return this.items[1] as header;
  }

  getContent(): HTMLElement {
    return (this.items[2] as layer).getLayer();
  }

  /** The layouts of the workspace on show. */
  getWSLayoutManagerDOM(): HTMLElement | null {
    return this.getContent().querySelector('.layouts');
  }

  workspaceShown(title: string, isFirst: boolean): void {
    this.getWSHeader().showWorkspace(title, isFirst);
  }

  leave(): void {
    promptUserLogOut();
  }
}
