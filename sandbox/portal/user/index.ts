import type { Share } from '../share';
import { password } from './password';

export const user: Share[] = [...password];
