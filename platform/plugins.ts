import type { PluginListenerHandle } from '@capacitor/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

/** Button numbers start at 1; 0 means that the question was dismissed. */
export interface Choice {
  index: number;
}

/** The phone's own dialogs, drawn over the page. */
export interface NativeDialog {
  confirm(question: { title: string; message: string; buttons: string[] }): Promise<Choice>;
  alert(notice: { title?: string; message: string }): Promise<void>;
}

export interface ActivityIndicator {
  show(options: { text: string }): Promise<void>;
  hide(): Promise<void>;
}

export interface ActionSheetOptions {
  title?: string;
  buttonLabels: string[];
  androidTheme?: number;
  addCancelButtonWithLabel?: string;
  androidEnableCancelButton?: boolean;
  winphoneEnableCancelButton?: boolean;
  addDestructiveButtonWithLabel?: string;
}
export interface ActionSheet {
  show(options: ActionSheetOptions): Promise<Choice>;
}

export interface Scanner {
  /** An empty text means that the user cancelled. */
  scan(): Promise<{ text: string; format: string }>;
}

export interface Contact {
  name: string;
  phone: string;
  email: string;
}
export interface Contacts {
  pick(): Promise<{ contact: Contact | null }>;
}

export interface Shake {
  addListener(event: 'shake', heard: () => void): Promise<PluginListenerHandle>;
}

export interface Attachment {
  name: string;
  text: string;
}
export interface Mail {
  isAvailable(): Promise<{ available: boolean }>;
  /** Resolves when the composer closes. */
  open(draft: { to: string; subject: string; body: string; isHtml: boolean; attachments: Attachment[] }): Promise<void>;
}

export type Directory = 'private data' | 'external cache';
interface FilePlace {
  directory: Directory;
  name: string;
}
/** Text files. A write appends and makes the file when it is missing. */
export interface Files {
  append(file: FilePlace & { text: string }): Promise<void>;
  read(file: FilePlace): Promise<{ text: string }>;
  remove(file: FilePlace): Promise<void>;
}

/** The phone's key store: the only place on the device that may hold a password. */
export interface SecureStorage {
  /** Only after the phone has recognised its user, by finger, face or code. */
  get(entry: { namespace: string; key: string }): Promise<{ value: string | null }>;
  /** Rejects where the phone has no screen lock to protect it. */
  set(entry: { namespace: string; key: string; value: string }): Promise<void>;
}

export interface SavedLogin {
  cid: string;
  lid: string;
  pwd: string;
}
export interface Fingerprint {
  isSupported(): Promise<{ supported: boolean }>;
  /** Rejects when the finger isn't recognised or the user cancels. */
  verify(options: { prompt: string }): Promise<SavedLogin>;
}
export interface FaceDetection {
  initialise(): Promise<void>;
  /** `recognize` "NO" enrols a face, "YES" recognises it. On "ios" the result carries the saved login. */
  detect(options: { recognize: 'YES' | 'NO' }): Promise<Partial<SavedLogin>>;
}

export interface WatchRequest {
  operation: string;
  arguments?: Record<string, string>;
}
export interface Watch {
  /** Rejects when no watch can be reached. */
  send(message: { queue: string; payload: unknown }): Promise<void>;
  addListener(event: 'request', answer: (request: WatchRequest) => void): Promise<PluginListenerHandle>;
}

export interface PushEvent {
  event?: string;
  regid?: string;
  payload?: unknown;
  msg?: string;
}
export interface Push {
  /** Rejects where the phone has no such service, or its user refuses messages. */
  register(options: { senderId: string }): Promise<void>;
  /** The push message whose tap opened the app, once. */
  getLaunchMessage(): Promise<{ eqs_w?: string; rdt_v?: string }>;
  addListener(event: 'notification', received: (event: PushEvent) => void): Promise<PluginListenerHandle>;
}

export interface AppInfo {
  get(): Promise<{ name: string; version: string }>;
  /** The app's about page among the phone's settings. */
  showAbout(): Promise<void>;
}

/** The sandbox's pages play the phone. Those for customers must not: there anybody could say "recognised". */
declare const SANDBOX: boolean;

// Inside the phone's shell its own code answers. Elsewhere the browser does, as far as it can, loaded at the first call.
const dialogs = () => import('./dialogs');
const lacking = () => import('./lacking');
const asks = SANDBOX ? () => import('./stand-in/asks') : undefined;
const stores = SANDBOX ? () => import('./stand-in/stores') : lacking;
const events = SANDBOX ? () => import('./stand-in/events') : lacking;

const drawnDialog = async () => (await Promise.all([dialogs(), import('./sheet')]))[0].dialog;

/** Has the dialogs at hand before they are needed: a browser that lost its connection must still be able to say so. */
export async function prepareDialogs(): Promise<void> {
  if (!Capacitor.isNativePlatform()) await drawnDialog();
}

/** What draws a dialog can't be had without a connection. The browser's own can. */
const plainDialog: NativeDialog = {
  alert: async ({ message }) => alert(message),
  confirm: async ({ title, message, buttons }) => ({ index: confirm([title, message].join('\n\n')) ? 1 : buttons.length }),
};

/** A plug-in of the phone, and what plays it in a browser. */
function plugin<Plugin extends object>(name: string, web?: () => Promise<Plugin>): Plugin {
  const played = SANDBOX && web ? async () => (await import('./stand-in/moods')).inMood(name, await web()) : web;
  return registerPlugin<Plugin>(name, played && { web: played });
}

const pageDialog = () => drawnDialog().catch(() => plainDialog);
const phoneDialog = plugin<NativeDialog>('NativeDialog', pageDialog);
/** Milliseconds in which nobody sees a question, let alone answers it. */
const unseen = 100;
/** What the phone refuses to show, or takes away at once, the page draws itself: nobody may miss it. */
export const NativeDialog: NativeDialog = {
  async confirm(question) {
    const since = performance.now();
    const answer = await phoneDialog.confirm(question).catch(() => undefined);
    const isAnswered = answer?.index || (answer && performance.now() - since > unseen);
    return isAnswered ? answer : (await pageDialog()).confirm(question);
  },
  alert: (notice) => phoneDialog.alert(notice).catch(async () => (await pageDialog()).alert(notice)),
};

export const ActivityIndicator = plugin<ActivityIndicator>('ActivityIndicator', async () => (await dialogs()).activity);
export const ActionSheet = plugin<ActionSheet>('ActionSheet', async () => (await dialogs()).actionSheet);
export const AppInfo = plugin<AppInfo>('AppInfo', async () => (await dialogs()).appInfo);
export const Scanner = plugin<Scanner>('Scanner', asks && (async () => (await asks()).scanner));
export const Contacts = plugin<Contacts>('Contacts', asks && (async () => (await asks()).contacts));
export const FaceDetection = plugin<FaceDetection>('FaceDetection', asks && (async () => (await asks()).face));
export const canDetectFaces = (): boolean => Capacitor.isPluginAvailable('FaceDetection');
export const Fingerprint = plugin<Fingerprint>('Fingerprint', async () => (await (asks ?? lacking)()).fingerprint);
export const Mail = plugin<Mail>('Mail', async () => (await stores()).mail);
export const Files = plugin<Files>('Files', async () => (await stores()).files);
export const SecureStorage = plugin<SecureStorage>('SecureStorage', async () => (await stores()).secrets);
export const Shake = plugin<Shake>('Shake', async () => (await events()).shake);
export const Watch = plugin<Watch>('Watch', async () => (await events()).watch);
export const Push = plugin<Push>('Push', async () => (await events()).push);
