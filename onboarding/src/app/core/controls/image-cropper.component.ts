/*
 * Lets the applicant crop a picture in a dialog and closes it with the result. The cropper reports
 * each new crop to `imageCropped`, which keeps the latest one in a signal; that signal also
 * enables the crop button. `okCroppop` answers with it, and `closeCrop` answers with nothing. The
 * library's component has the same name as this one and is therefore imported as `Cropper`.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { TranslatePipe } from '@ngx-translate/core';
import { ImageCropperComponent as Cropper, type ImageCroppedEvent } from 'ngx-image-cropper';

/** Opened by `cropPicture` with a picture; answers with the cropped picture, or with nothing. */
@Component({
  selector: 'onb-image-cropper',
  imports: [Cropper, MatButton, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <h2 id="cropper-title">{{ 'ImageCropper.TITLE' | translate }}</h2>
    <image-cropper
      dir="ltr"
      output="base64"
      format="jpeg"
      backgroundColor="#ffffff"
      [maintainAspectRatio]="false"
      [imageFile]="picture"
      [imageAltText]="'ImageCropper.PICTURE' | translate"
      [cropperFrameAriaLabel]="'ImageCropper.FRAME' | translate"
      (imageCropped)="imageCropped($event)"
      (loadImageFailed)="closeCrop()"
    />
    <div class="buttons">
      <button matButton="filled" type="button" [disabled]="!croppedImage()" (click)="okCroppop()">
        {{ 'ImageCropper.CROP' | translate }}
      </button>
      <button matButton type="button" (click)="closeCrop()">{{ 'ImageCropper.KEEP' | translate }}</button>
    </div>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-m);
      width: min(92vw, 560px);
      max-height: 92dvh;
      box-sizing: border-box;
      padding: var(--space-l);
      border-radius: 20px;
      overflow: auto;
      background: var(--color-surface);
    }
    h2 {
      margin: 0;
      font-size: 20px;
    }
    image-cropper {
      max-height: 60dvh;
    }
  `,
})
export class ImageCropperComponent {
  private readonly dialog = inject<DialogRef<string>>(DialogRef);
  /**
   * The file that `cropPicture` passes as the dialog's data. The type is stated here and not
   * checked.
   */
  protected readonly picture = inject<File>(DIALOG_DATA);
  /**
   * Empty until the first crop is reported, which keeps the crop button disabled so long.
   */
  protected readonly croppedImage = signal('');

  /**
   * The event's `base64` is optional. If it is missing, the empty string disables the button
   * again, and no older crop can be taken by mistake.
   */
  protected imageCropped({ base64 }: ImageCroppedEvent): void {
    this.croppedImage.set(base64 ?? '');
  }

  protected okCroppop(): void {
    this.dialog.close(this.croppedImage());
  }

  /**
   * Serves the keep button and also a picture that fails to load, so that such a picture does not
   * hold the applicant in the dialog. `cropPicture` turns off closing by Escape or by a click
   * outside, which leaves these methods as the ways out.
   */
  protected closeCrop(): void {
    this.dialog.close();
  }
}
