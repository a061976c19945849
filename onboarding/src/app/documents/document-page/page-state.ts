import { type DocumentRecord, type EntityDocument, isStored } from '../../core/models';
import type { DocumentPage } from '../document-pages';
import type { StoredFile } from '../document-section/document-view.component';
import type { Records } from '../stored-documents';

/** One document of the page. */
interface Slot {
  type: string;
  /** Text key. */
  label: string;
  /** What the bank holds. */
  files: readonly StoredFile[];
  readings: NonNullable<DocumentRecord['ocrResp']>;
  isConfirmed: boolean;
  /** A file was picked that the bank does not have yet. */
  isWaiting: boolean;
}

interface PageState {
  slots: readonly Slot[];
  /** The documents that were given are enough. */
  isEnough: boolean;
  /** Something must still go to the bank. */
  isSending: boolean;
  /** What must still come beside that which was given. */
  missing: readonly Slot[];
  unconfirmed: readonly string[];
}

interface Known {
  records: Records;
  demanded: readonly EntityDocument[];
  isWaiting: (type: string) => boolean;
}

export function stateOf(page: DocumentPage, { records, demanded, isWaiting }: Known): PageState {
  const slots = page.documents.map(({ type, tab }) => slotOf(type, tab, records[type], isWaiting(type)));
  const given = slots.filter(({ files, isWaiting }) => files.length || isWaiting).map(({ type }) => type);
  const isMandatory = (type: string) => demanded.some(({ doctype, mandatory }) => doctype === type && mandatory === '1');
  const needs = page.needs ?? ((isGiven) => slots.every(({ type }) => isGiven(type)));
  const isNeeded = (one: string) => !needs((type) => type !== one, isMandatory);
  const isEnough = needs((type) => given.includes(type), isMandatory);
  return {
    slots,
    isEnough,
    isSending: !isEnough || slots.some((slot) => slot.isWaiting),
    missing: given.length ? slots.filter(({ type }) => !given.includes(type) && isNeeded(type)) : [],
    unconfirmed: slots.filter(({ files, isConfirmed }) => files.length && !isConfirmed).map(({ type }) => type),
  };
}

function slotOf(type: string, tab: string | undefined, record: DocumentRecord | undefined, isWaiting: boolean): Slot {
  const stored = isStored(record) ? record : undefined;
  return {
    type,
    label: tab ?? `DocumentSubmission.${type}`,
    files: stored?.documentdownload ?? [],
    readings: stored?.ocrResp ?? [],
    isConfirmed: stored?.corpcustdocdtls?.checkBoxEnabled === '1',
    isWaiting,
  };
}
