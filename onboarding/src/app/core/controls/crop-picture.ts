import type { Dialog } from '@angular/cdk/dialog';
import { firstValueFrom } from 'rxjs';
import { inTime } from '../in-time';

/** The cropped picture as a data address; nothing when the applicant keeps the picture as it was picked. */
export async function cropPicture(dialog: Dialog, picture: File): Promise<string | undefined> {
  const { ImageCropperComponent } = await inTime(import('./image-cropper.component'));
  const options = { data: picture, ariaLabelledBy: 'cropper-title', disableClose: true };
  return firstValueFrom(dialog.open<string>(ImageCropperComponent, options).closed);
}
