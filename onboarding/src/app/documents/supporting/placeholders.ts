import { ChangeDetectionStrategy, Component } from '@angular/core';

/* Two addresses that are kept free; `SupportingSubmitComponent` does the work. */

@Component({
  selector: 'app-doc-upload-supporting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<p>doc-upload-supporting works!</p>',
})
export class DocUploadSupportingComponent {}

@Component({
  selector: 'app-preview-supporting',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<p>preview-Supporting works!</p>',
})
export class PreviewSupportingComponent {}
