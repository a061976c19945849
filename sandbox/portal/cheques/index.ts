import type { Share } from '../share';
import { chequeBook } from './book';
import { drafts } from './drafts';

export const cheques: Share[] = [...chequeBook, ...drafts];
