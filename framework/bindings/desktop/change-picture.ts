import { html } from 'lit';
import { frameworkText, TRB } from '../../core/bundles';
import { getDomainUrl } from '../../core/hybrid-config';
import { toQueryString } from '../../core/query-string';
import { usePicture, userPicture } from '../../elements/user-picture';
import { showNotice } from '../../elements/windows/notices';
import { openWindow } from '../../elements/windows/window';
import { sendFile } from '../../forms/file-post';
import { csrfPairs } from './requests';

interface Reply {
  success?: boolean | string;
  data?: { response?: string };
}

const servlet = (): string => `${getDomainUrl()}PictureUploadServlet`;
const codes = {
  INPUT_ACTION: 'PICTURE_PROCESS_ACTION',
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'CUSER',
  PAGE_CODE_TYPE: 'PICTURE_PROCESS',
  PRODUCT_NAME: 'CUSER',
};

/** Another address each time: the browser would show the picture that it has. */
const newAddress = (): string =>
  `${servlet()}?${toQueryString({ imgHandle: 'GET_USER_IMAGE', ...codes, timeout: String(new Date()), ...csrfPairs() })}`;

/** Lets users choose a picture of themselves. `changed` runs when the bank has it. */
export function changePicture(changed: () => void): void {
  const texts = TRB.getBundle(TRB.COMMON);
  const bar = document.createElement('footer');
  const [cancel, save] = ['LBL_CANCEL', 'LBL_SAVE'].map((label) =>
    Object.assign(document.createElement('button'), { type: 'button', textContent: frameworkText(label) }),
  );
  let file: File | undefined;
  let preview = '';

  const choose = ({ target }: Event) => {
    [file] = (target as HTMLInputElement).files!;
    URL.revokeObjectURL(preview);
    preview = file ? URL.createObjectURL(file) : '';
    save.disabled = !file;
    draw();
  };
  /** The file only has the name of a picture: every page would show a broken one. */
  const refuse = () => {
    save.disabled = true;
    draw(texts.LBL_NOT_UPDATED);
  };
  const content = (trouble: string) =>
    html` <div class="change-picture">
      ${preview ? html`<img src=${preview} alt="" @error=${refuse} />` : userPicture()}
      <label>${texts.LBL_PICTURE_FILE}<input type="file" accept="image/png,image/jpeg" autofocus @change=${choose} /></label>
      <p class="error" role="alert">${trouble}</p>
    </div>`;
  const draw = (trouble = '') => window.update(content(trouble));

  async function send(): Promise<void> {
    save.disabled = true;
    const reply = await sendFile<Reply>(servlet(), codes, { file: file! });
    save.disabled = false;
    // No answer has come: the bank may have the picture. Sending it again does no harm.
    if (!reply) return draw(frameworkText('SYSERROR'));
    // After a success, the bank need not say more than its message, if it has one.
    const isDone = String(reply.success) !== 'false';
    window.close();
    showNotice({ title: texts.LBL_UPDATE, messages: reply.data?.response ?? (isDone ? texts.LBL_UPDATE_SUCCESS : texts.LBL_NOT_UPDATED) });
    if (!isDone) return;
    usePicture(newAddress());
    changed();
  }

  save.disabled = true;
  save.onclick = () => void send();
  cancel.onclick = () => window.close();
  bar.append(cancel, save);
  const window = openWindow({
    id: 'editFormPictureWnd',
    title: texts.LBL_CHANGE_PICTURE,
    content: content(''),
    bar,
    width: 380,
    onClosed: () => URL.revokeObjectURL(preview),
  });
}
