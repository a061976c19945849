import type { Words } from '../words';

/** The events for which the bank sends alerts. */
export type EventId = 'TO_APPROVE' | 'DECIDED' | 'STOPPED' | 'FILE' | 'MAIL' | 'REPORT';

/** How it reaches them. */
export type Channel = 'PORTAL' | 'PUSH' | 'EMAIL';

/** A deleted message can still be read in the trash, until it is deleted there, too. */
interface Message {
  id: string;
  /** Whose it is. */
  to: string;
  /** A message with a time to come hasn't arrived yet: so answers seem to take their time. */
  on: Date;
  bin?: 'trash' | 'gone';
}

export interface Alert extends Message {
  event: EventId;
  title: Words;
  channels: Channel[];
  /** The transaction or the written report that it is about. */
  about?: string;
  isRead?: boolean;
  /** Urgent ones come up by themselves, until they were put away. */
  isShown?: boolean;
}

export interface Mail extends Message {
  box: 'inbox' | 'sent';
  subject: Words | string;
  topic: string;
  text: Words | string;
  /** Mails of one conversation have the same reference. */
  thread: string;
}

/** One line of a conversation between a person and somebody at the bank. */
export interface ChatLine {
  user: string;
  banker: string;
  on: Date;
  isFromBank: boolean;
  text: Words | string;
}

export interface Messages {
  alerts: Alert[];
  mails: Mail[];
  chats: ChatLine[];
  /** The events that each user wants to hear of, and how: "event channel". Without an entry, everything in the portal. */
  subscriptions: Map<string, Set<string>>;
  /** How many alerts each person had when their list was sent last, and when they have seen it. */
  listed: Map<string, number>;
  seen: Map<string, number>;
}

export const noMessages = (): Messages => ({
  alerts: [],
  mails: [],
  chats: [],
  subscriptions: new Map(),
  listed: new Map(),
  seen: new Map(),
});

const isHere = ({ on }: { on: Date }): boolean => on <= new Date();

/** Somebody's messages of one kind, newest first. */
export const of = <Kind extends Message>(all: Kind[], user: string, bin?: Message['bin']): Kind[] =>
  all.filter((each) => each.to === user && each.bin === bin && isHere(each)).sort((one, other) => +other.on - +one.on);

export const nextId = (all: readonly unknown[], letter: string): string => `${letter}${String(all.length + 1).padStart(6, '0')}`;
