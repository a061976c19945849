import { URLhashencryption } from '../../core/client-metadata/url-hash';
import { PLHFR } from '../../core/registries';
import { HashManager } from '../desktop/hash-state';
import { TabHeader } from '../responsive/header';
import { Viewport } from '../responsive/viewport';

/** A bank or a product may register a header of its own: a template like the usual one. */
export class StackHeader extends TabHeader {
  protected override get markup(): string | undefined {
    const content = String(PLHFR.getContent('jqui', 'header'));
    // Where there is none, the registry says so in plain words.
    return content.includes('<') ? content : undefined;
  }
}

export class StackViewport extends Viewport {
  protected override get layout(): string {
    return 'STACK';
  }

  protected override makeHash(): HashManager {
    return new HashManager({ password: URLhashencryption.getGeneratedPassword(), readsAlways: true });
  }
}
