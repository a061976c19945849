// The classes carry the names under which the portal's code asks for them: `pelmor.env.contacts` and the others.
import { Capacitor } from '@capacitor/core';
import type { DeviceId, DeviceInfo } from '@capacitor/device';
import { LOGGER } from '../../framework/core/logger';
import { ActionSheet, Contacts, Device, NativeDialog, Scanner, soon, type ActionSheetOptions } from '../../platform';

/**
 * The dialog isn't awaited: callers go on while it is open.
 */
const tell = (message: string): void => {
  LOGGER.info(message);
  void NativeDialog.alert({ message });
};

/** Some phones serve the app's own pages under an https address, so the address alone does not tell. */
const isInApp = () => Capacitor.isNativePlatform() || !/https?:\/\//.test(location.href);

/**
 * Common ground of the plug-in classes: it merges the caller's options over the defaults and
 * checks, before a plug-in is used, that it can be.
 */
abstract class Wrapper<Options extends { scope?: unknown }> {
  readonly opt: Options;
  readonly scope: unknown;

  constructor(defaults: Options, options: Partial<Options>) {
    this.opt = { ...defaults, ...options };
    this.scope = this.opt.scope;
  }

  getState = (): 'ACTIVE' | 'INACTIVE' => (isInApp() ? 'ACTIVE' : 'INACTIVE');

  /**
   * Answers whether the plug-in can be used, and has already told of it when not. In a browser the
   * user gets a dialog in any case; `complain` replaces the dialog only for a missing plug-in.
   */
  protected isReady(plugin: string, complain: (message: string) => void = tell): boolean {
    if (this.getState() === 'INACTIVE') tell('App is running on browser');
    else if (!Capacitor.isPluginAvailable(plugin)) complain(`The ${plugin} plug-in is required.`);
    else return true;
    return false;
  }
}

interface ContactOptions {
  selectionType: string;
  title: string;
  isDismissible: boolean;
  scope: unknown;
  successHandler(contact: string): void;
  cancelHandler(answer: unknown): void;
}

export class contacts extends Wrapper<ContactOptions> {
  constructor(options: Partial<ContactOptions> = {}) {
    const ignore = () => {};
    const defaults = { selectionType: '', title: '', isDismissible: false, scope: null, successHandler: ignore, cancelHandler: ignore };
    super(defaults, options);
  }

  async selectContacts(): Promise<void> {
    if (!this.isReady('Contacts')) return;
    // A failed pick is logged and then ends in `cancelHandler`, like a pick that brought no
    // contact.
    const answer = await Contacts.pick().catch((reason: unknown) => LOGGER.info('No contacts', reason));
    LOGGER.info(answer?.contact ? 'Contact picked' : 'No contact picked');
    // The contact goes out as JSON text, so the handler has to parse it.
    if (answer?.contact) this.opt.successHandler(JSON.stringify(answer.contact));
    else this.opt.cancelHandler(answer);
  }
}

interface ScannerOptions {
  scope?: unknown;
  successHandler(code: { text: string; format: string }): void;
  errorHandler(error: unknown): void;
}

export class scanner extends Wrapper<ScannerOptions> {
  constructor(options: Partial<ScannerOptions> = {}) {
    super({ successHandler: () => {}, errorHandler: (error) => LOGGER.error(error) }, options);
  }

  async scan(): Promise<void> {
    // Both handlers go to one `then`, so an error thrown by `successHandler` doesn't reach
    // `errorHandler`.
    if (this.isReady('Scanner')) await Scanner.scan().then(this.opt.successHandler, this.opt.errorHandler);
  }
}

interface SheetOptions extends ActionSheetOptions {
  scope?: unknown;
  callBackHandler(chosen: number | string): void;
}

export class actionSheet extends Wrapper<SheetOptions> {
  constructor(options: Partial<SheetOptions> = {}) {
    super({ title: '', buttonLabels: [], callBackHandler: () => {} }, options);
  }

  async show(): Promise<void> {
    // The handler is ours and not the plug-in's, so it is split off from what is passed on.
    const { callBackHandler, addDestructiveButtonWithLabel, ...options } = this.opt;
    // A missing plug-in is told to the caller's handler as text, with no dialog. In a browser the
    // handler isn't called.
    if (!this.isReady('ActionSheet', callBackHandler)) return;
    // Removed from the copy only; `this.opt` keeps its scope.
    delete options.scope;
    // Without a label the key is left out altogether, rather than passed on as undefined.
    const sheet = addDestructiveButtonWithLabel ? { ...options, addDestructiveButtonWithLabel } : options;
    // The handler gets a number for a chosen button and a text for a failure, so it must tell them
    // apart by type.
    await ActionSheet.show(sheet).then(
      ({ index }) => callBackHandler(index),
      (reason: Error) => callBackHandler(reason.message),
    );
  }
}

export class deviceInfo extends Wrapper<{ scope?: unknown }> {
  constructor(options: { scope?: unknown } = {}) {
    super({}, options);
  }

  /**
   * Undefined means that the plug-in can't be used. If it can but gives no answer, an object comes
   * back whose fields are undefined.
   */
  async getDeviceProperties(): Promise<Partial<Record<'bridge' | 'model' | 'platform' | 'uuid' | 'version', string>> | undefined> {
    if (!this.isReady('Device')) return undefined;
    // Renames the plug-in's fields to those the caller gets: `identifier` becomes `uuid`,
    // `osVersion` becomes `version` and `webViewVersion` becomes `bridge`.
    const [{ identifier: uuid }, { model, platform, osVersion: version, webViewVersion: bridge }] = await Promise.all([
      soon<Partial<DeviceId>>(Device.getId(), {}),
      soon<Partial<DeviceInfo>>(Device.getInfo(), {}),
    ]);
    return { bridge, model, platform, uuid, version };
  }
}
