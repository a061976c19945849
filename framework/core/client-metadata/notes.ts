import { PRB } from '../bundles';
import { Dialog } from '../dialog';
import { ajax, type RawReply } from '../request';
import { decode, encode } from '../vyr';

interface NoteReply {
  success?: string;
  MESSAGE?: string;
  NOTES_DATE?: string;
}
type NoteCallback<Config> = (text: string, config: Config, updatedOn: string | undefined) => void;

let note: { text: string; updatedOn?: string } | undefined;

const request = {
  PAGE_CODE_TYPE: 'PELMOR_NOTES',
  INPUT_PRODUCT: 'PELMOR',
  INPUT_ACTION: 'LOAD_NOTE',
  INPUT_FUNCTION_CODE: 'NOTES',
  INPUT_SUB_PRODUCT: 'PELMOR',
  PRODUCT_NAME: 'PELMOR',
  __LISTVIEW_REQUEST: 'Y',
};

/** The user's own note: asked for once, then answered from memory. */
export function getNotesDtl<Config>(callback: NoteCallback<Config>, scope: unknown, config: Config): void {
  const answer = ({ text, updatedOn }: NonNullable<typeof note>) => callback.call(scope, text, config, updatedOn);
  if (note) return answer(note);
  ajax<NoteReply>({
    params: request,
    success(reply) {
      // A refusal must not be kept as the note: the user's next change would then replace the note that the bank has.
      if (!reply || String(reply.success) === 'false') return showFailure(encode(reply));
      note = { text: reply.MESSAGE ?? '', updatedOn: reply.NOTES_DATE };
      answer(note);
    },
    failure: (reply: RawReply) => showFailure(reply.responseText),
  });
}

function showFailure(responseText = ''): void {
  const message = responseText && decode<NoteReply>(responseText)?.MESSAGE;
  const close = () => dialog.close();
  const dialog = new Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title: 'Error',
    message: message || (PRB.getFWBundleValue('SYSERROR') ?? ''),
    yesHandler: close,
    noHandler: close,
  });
  dialog.show();
}
