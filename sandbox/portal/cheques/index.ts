import type { Share } from '../share';
import { chequeBook } from './book';
import { drafts } from './drafts';
import { stopCheque } from './stop';

export const cheques: Share[] = [...chequeBook, ...drafts, ...stopCheque];
