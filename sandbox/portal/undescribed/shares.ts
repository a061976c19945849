import type { Share } from '../share';
import { beneficiaries } from './beneficiaries';
import { cheques } from './cheques';
import { files } from './files';
import { payments } from './payments';
import { providers } from './providers';

/** Requests and texts of the portal's own windows. */
export const undescribed: Share[] = [...beneficiaries, payments, files, providers, ...cheques];
