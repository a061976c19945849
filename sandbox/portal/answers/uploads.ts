/*
 * Takes in uploads of the listed types up to and including 5 MiB, and keeps them in the ledger
 * with the gcif of the sender.
 */
import { refuse } from '../refusals';
import type { Answer } from '../share';

const fileTypes = /\.(pdf|png|jpe?g|tiff|csv|txt|xlsx?|xml|sif|docx?|rtf|zip)$/i;
const largestFile = 5 * 1024 * 1024;

/** Checks a file and keeps it under a name and a reference. */
export const storeFile: Answer = ({ file, content = '', ledger, user }) => {
  if (!file || !fileTypes.test(file.name) || file.size > largestFile) return refuse('FILE', { response: { success: 'false' } });
  // The name has passed the type check, so it has a dot: "a.b.PDF" keeps ".PDF".
  const enryptedFileName = crypto.randomUUID() + file.name.slice(file.name.lastIndexOf('.'));
  ledger.files.set(enryptedFileName, { gcif: user.gcif, file, content });
  const attachmentRefNumber = `F${++ledger.uploads}`;
  return { response: { success: 'true', enryptedFileName, attachmentRefNumber, filesize: String(file.size) } };
};
