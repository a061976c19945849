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
  get(entry: { namespace: string; key: string }): Promise<{ value: string | null }>;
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

// Inside the phone's shell its own code answers. In a browser a stand-in does, loaded at the first call.
const asks = () => import('./stand-in/asks');
const stores = () => import('./stand-in/stores');
const events = () => import('./stand-in/events');

/** Has the dialogs at hand before they are needed: a browser that lost its connection must still be able to say so. */
export async function prepareDialogs(): Promise<void> {
  if (!Capacitor.isNativePlatform()) await Promise.all([asks(), import('./stand-in/sheet')]);
}

export const NativeDialog = registerPlugin<NativeDialog>('NativeDialog', { web: async () => (await asks()).dialog });
export const ActivityIndicator = registerPlugin<ActivityIndicator>('ActivityIndicator', { web: async () => (await asks()).activity });
export const ActionSheet = registerPlugin<ActionSheet>('ActionSheet', { web: async () => (await asks()).actionSheet });
export const Scanner = registerPlugin<Scanner>('Scanner', { web: async () => (await asks()).scanner });
export const Contacts = registerPlugin<Contacts>('Contacts', { web: async () => (await asks()).contacts });
export const Fingerprint = registerPlugin<Fingerprint>('Fingerprint', { web: async () => (await asks()).fingerprint });
export const FaceDetection = registerPlugin<FaceDetection>('FaceDetection', { web: async () => (await asks()).face });
export const AppInfo = registerPlugin<AppInfo>('AppInfo', { web: async () => (await asks()).appInfo });
export const Mail = registerPlugin<Mail>('Mail', { web: async () => (await stores()).mail });
export const Files = registerPlugin<Files>('Files', { web: async () => (await stores()).files });
export const SecureStorage = registerPlugin<SecureStorage>('SecureStorage', { web: async () => (await stores()).secrets });
export const Shake = registerPlugin<Shake>('Shake', { web: async () => (await events()).shake });
export const Watch = registerPlugin<Watch>('Watch', { web: async () => (await events()).watch });
export const Push = registerPlugin<Push>('Push', { web: async () => (await events()).push });
