/*
 * Shows the app records of one widget as a strip of button pairs, and registers that view under
 * the component type APP. The view keeps no list of its own: it reads the records through appsOf
 * each time it draws, so the app container's metadata is the state behind the strip. A removal
 * goes to the server first; after a success, the container in the reply replaces the metadata, and
 * only then is the strip drawn again. Any other outcome leaves the strip as it was and shows an
 * error dialog.
 */
import { html, render } from 'lit';
import type { View, ViewConfig } from '../../binding';
import { frameworkText, getTextFromBundle } from '../../core/bundles';
import { appContainer, type AppContainers, type AppRecord } from '../../core/client-metadata/app-container';
import { PLCR } from '../../core/component-registry';
import { asList } from '../../core/lists';
import { ajax, type ControllerReply } from '../../core/request';
import { icon } from '../../elements/icons';
import { nothingHere } from '../../elements/states';
import { tell } from '../../forms/dialogs';
import { appsOf, launchApp } from '../../views/app-launch';
import { barIcon } from './icon-bar';

/**
 * Both fields may stand at the top of the reply or inside its response value, which is why the
 * request's type joins this one with ControllerReply.
 */
interface Removal {
  STATUS?: string;
  APP_CONTAINER_METADATA?: AppContainers | AppContainers[];
}

const failed = (): void => tell({ dialogType: 'ERROR', title: frameworkText('LBL_ERROR'), message: frameworkText('SYSERROR') });

/** A strip of apps. Each takes the user to its place, and can be taken out of the strip. */
class AppView implements View {
  private readonly element = document.createElement('div');

  constructor(private readonly config: ViewConfig) {
    this.element.className = 'apps';
    this.draw();
  }

  getGroupViewComponent = (): HTMLElement => this.element;
  isDataAvailable = (): boolean => this.apps.length > 0;
  reloadData = (): void => this.draw();
  destroy(): void {}

  /**
   * Looked up at each use, so a draw after setAppMetaData works from the new records.
   */
  private get apps(): AppRecord[] {
    return appsOf(this.config.widgetId, this.config.md.VIEW_ID);
  }

  private draw(): void {
    const { FLD_BUNDLE_KEY = '' } = this.config.md;
    const drawn = (app: AppRecord) => {
      // The text's key is made from the app's ID: an app FX is labelled with LBL_FX from the
      // bundle that the view's metadata names.
      const label = getTextFromBundle(FLD_BUNDLE_KEY, `LBL_${app.APP_ID}`);
      return html` <span class="app" data-id=${app.APP_ID}>
        <button type="button" aria-current=${String(!!app.APP_DEFAULT_SELECT)} @click=${() => void launchApp(app)}>
          ${barIcon(label)}
        </button>
        <button type="button" class="remove-app" title="${frameworkText('LBL_REMOVE')}: ${label}" @click=${() => this.remove(app)}>
          ${icon('close')}
        </button>
      </span>`;
    };
    // Read once, so that the test for an empty strip and the drawing use the same list.
    const { apps } = this;
    render(apps.length ? apps.map(drawn) : nothingHere(), this.element);
  }

  private remove({ APP_ID }: AppRecord): void {
    this.element.ariaBusy = 'true';
    // Both outcomes call this before anything else, so the strip doesn't stay marked as busy after
    // a failure.
    const settle = () => (this.element.ariaBusy = 'false');
    ajax<ControllerReply<Removal> & Removal>({
      params: {
        INPUT_ACTION: 'DELETE_APP',
        INPUT_FUNCTION_CODE: 'VSBLTY',
        INPUT_PRODUCT: 'CUSER',
        INPUT_SUB_PRODUCT: 'CUSER',
        PAGE_CODE_TYPE: 'ALL_APPS',
        PRODUCT_NAME: 'CUSER',
        APP_ID,
        APP_CONTAINER_ID: this.config.widgetId,
        __LISTVIEW_REQUEST: 'Y',
      },
      success: (reply) => {
        settle();
        // The later spread wins: a STATUS in the response value overrides one at the top.
        // Spreading undefined adds nothing, so an empty reply has no STATUS and counts as a
        // failure.
        const { STATUS, APP_CONTAINER_METADATA: containers } = { ...reply, ...reply?.response?.value };
        if (STATUS !== 'SUCCESS') return failed();
        // One container or a list of them may come; only the first is taken over. Without one, the
        // metadata stays as it is.
        const [current] = asList<AppContainers>(containers);
        if (current) appContainer.setAppMetaData(current);
        this.draw();
      },
      failure: () => {
        settle();
        failed();
      },
    });
  }
}

PLCR.registerCmp({ COMP_TYPE: 'APP' }, AppView);
