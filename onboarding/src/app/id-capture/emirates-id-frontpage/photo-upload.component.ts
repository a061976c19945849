import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PhotoComponent } from '../../documents/photo/photo.component';

/** For a face that the phone does not recognise: the bank's staff compare this photo with the card. */
@Component({
  selector: 'app-photo-upload',
  imports: [PhotoComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<app-photo camera heading="Selfie.CHOOSE" hint="UploadDocument.PLEASE_UPLOAD_SELFIE" />`,
})
export class PhotoUploadComponent {}
