import { Component } from '../../core/component';
import { PLCR } from '../../core/component-registry';
import { systemPreferences } from '../../core/preferences';
import { workspaceMetadata, workspaceTitle, type WorkspaceRecord } from '../../core/workspaces';
import { isBegun, leaveForms } from '../../elements/leaving';
import { layer } from '../../elements/widgets/layer';
import type { stackWidgets } from '../../elements/widgets/widget-stack';
import { flags } from './flags';
import { followHistory, goBack, pushEntry, type Move } from './history';
import type { layoutContainer } from './layouts';
import { slide } from './slide';

/** A workspace on show. */
export class workspaceContainer extends Component {
  declare workspaceId: string;
  /** The workspace that was shown before it. */
  declare prevWs?: string;
  declare layouts: layoutContainer;

  override initialize(): void {
    this.addItem(new layer({ eleType: 'section', id: 'TAB_LAYOUT_PARENT', class: 'workspace' }));
    const Layouts = PLCR.getCmp({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' })!;
    this.layouts = new Layouts({ workspaceID: this.workspaceId }) as layoutContainer;
    this.addItem(this.layouts);
    this.getElement().append(this.layouts.getLayoutContainer());
  }

  getElement(): HTMLElement {
    return (this.items[0] as layer).getLayer();
  }

  getWidgetContainer(): stackWidgets | undefined {
    return this.layouts.shownContainer;
  }
}

/** What the workspaces are drawn into. */
export interface WorkspaceHost {
  getContent(): HTMLElement;
  /** Called when another workspace stands on the screen. */
  workspaceShown(title: string, isFirst: boolean): void;
  /** Called when the user goes back past the first workspace. */
  leave(): void;
}

type WorkspaceCallback = (this: unknown, container: workspaceContainer) => void;

let host: WorkspaceHost;
let current: workspaceContainer | undefined;

function build(workspaceId: string, callback?: WorkspaceCallback, scope?: unknown, layoutId?: string): void {
  const Workspace = PLCR.getCmp({ COMP_TYPE: 'WORKSPACE_CONTAINER' })!;
  const prevWs = current?.workspaceId;
  workspaceMetadata.setCurrentWorkspaceId(workspaceId);
  const shown = new Workspace({ workspaceId, prevWs }) as workspaceContainer;
  const left = current;
  current = shown;
  workspaceMetadata.setCurrentWorkspace(shown);
  host.getContent().replaceChildren(shown.getElement());
  left?.destroy();
  shown.layouts.showTabs(layoutId);
  const record = workspaceMetadata.getWorkSpaceById(workspaceId);
  host.workspaceShown(record ? workspaceTitle(record) : '', workspaceId === idAt(0));
  callback?.call(scope, shown);
}

const idAt = (index: number): string => workspacehandler.workspacesConfigArray[index]?.WORKSPACE_ID ?? '';

/** Shows workspaces and keeps the phone's back key in step with them. */
export const workspacehandler = {
  /** The workspaces in the menu's order. */
  workspacesConfigArray: [] as readonly WorkspaceRecord[],
  /** True: the next move through the history isn't about workspaces. */
  preventHash: false,

  /** Called once per page. */
  createWorkspaces(workspaces: readonly WorkspaceRecord[], appContainer: WorkspaceHost): void {
    host = appContainer;
    this.workspacesConfigArray = workspaces;
    followHistory((move) => {
      beforeMove(move);
      afterMove(move);
    });
    loadInitialWorkspace();
  },

  /**
   * A position in the menu counts more than the ID. Without hashing, going back steps over the workspace. It begins with its first layout
   * unless another is named.
   */
  activateWorkspace(
    workspaceId: string,
    index?: number | null,
    callBackFn?: WorkspaceCallback,
    scope?: object,
    hashingRequired = true,
    layoutId?: string,
  ): void {
    const id = typeof index === 'number' ? idAt(index) : workspaceId;
    leaveForms(host.getContent(), () => {
      if (systemPreferences.isNavigationEnabled()) {
        const entryId = hashingRequired ? id : '';
        const entry = {
          workspaceId: entryId,
          index: index ?? undefined,
          hashingRequired: hashingRequired ? ('Y' as const) : ('N' as const),
        };
        pushEntry(entry, `#${entryId}`, scope);
      }
      this.createWorkspace(id, index, callBackFn, scope, 'forward', layoutId);
    });
  },

  createWorkspace(
    workspaceId: string,
    index?: number | null,
    callBackFn?: WorkspaceCallback,
    scope?: unknown,
    direction: Move['direction'] = 'forward',
    layoutId?: string,
  ): void {
    const id = typeof index === 'number' ? idAt(index) : workspaceId;
    slide(direction, () => build(id, callBackFn, scope, layoutId));
  },

  /** A workspace that isn't in the menu is called after what it shows. */
  nameWorkspace(title: string): void {
    host.workspaceShown(title, false);
  },

  setPreventHashFlag(prevent: boolean): void {
    this.preventHash = prevent;
  },
  resetPreventHashFlag(): void {
    this.preventHash = false;
  },
};

export const loadInitialWorkspace = (): void => workspacehandler.activateWorkspace('', 0);

function beforeMove({ left }: Move): void {
  const isOthers = left.role === 'dialog' || flags.homeInProgress;
  flags.homeInProgress = false;
  if (isOthers) workspacehandler.setPreventHashFlag(true);
  else workspacehandler.resetPreventHashFlag();
}

function afterMove({ arrived, left, direction }: Move): void {
  if (!arrived || workspacehandler.preventHash) return;
  if (isBegun(host.getContent())) {
    // The form stays where it is while the user is asked whether it may go. Behind it lies the page that was called up, also on the way
    // forward.
    pushEntry(left, `#${left.workspaceId ?? ''}`);
    return leaveForms(host.getContent(), goBack);
  }
  if (arrived.hashingRequired === 'Y') {
    return workspacehandler.createWorkspace(arrived.workspaceId!, arrived.index, undefined, arrived.scope, direction);
  }
  if (flags.logoutInProgress) return;
  if (left.index === 0 && direction === 'back') return host.leave();
  if (arrived.hashingRequired === 'N') history.go(direction === 'back' ? -1 : 1);
}

/** The back link's tap. Nothing else may act on it. */
export function navigateToPrev(event?: Event): void {
  event?.stopImmediatePropagation();
  history.back();
}
