import { dataUrlOf } from './files';

/** A browser has no reader for documents, but a phone's browser has a camera and any other one has files. */
export async function pickPicture(): Promise<string> {
  const input = document.createElement('input');
  input.type = 'file';
  input.accept = 'image/*';
  input.setAttribute('capture', 'environment');
  const chosen = new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0]);
    input.oncancel = () => resolve(undefined);
  });
  input.click();
  const file = await chosen;
  return file ? dataUrlOf(file) : '';
}
