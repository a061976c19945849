/*
 * Three components with fixed markup and no inputs, outputs or state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';

/* Blocks that only carry their style class, for a deployment's own style sheet. */

@Component({
  selector: 'app-show-uploaded-document',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div class="uploaded-doc-section"></div>',
})
export class ShowUploadedDocumentComponent {}

/**
 * It takes no progress value, so its look rests on the style sheet alone.
 */
@Component({
  selector: 'app-uploaded-progress-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<div class="document-upload-progress-bar"></div>',
})
export class UploadedProgressBarComponent {}

/**
 * The label finds the checkbox by a fixed id, so a page should hold only one of these at a time.
 * The position is not reported to the parent.
 */
@Component({
  selector: 'app-toggle-switch',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="can-toggle">
      <input id="toggle-switch" type="checkbox" />
      <label for="toggle-switch"><div class="can-toggle__switch" data-checked="NO" data-unchecked="YES"></div></label>
    </div>
  `,
})
export class ToggleSwitchComponent {}
