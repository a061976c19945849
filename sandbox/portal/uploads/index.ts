import type { Share } from '../share';
import { paymentFile } from './payment-file';

export const uploads: Share[] = [...paymentFile];
