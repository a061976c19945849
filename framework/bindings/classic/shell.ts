import { URLhashencryption } from '../../core/client-metadata/url-hash';
import { Component } from '../../core/component';
import { PLHFR } from '../../core/registries';
import { HashManager } from '../desktop/hash-state';
import { TabHeader } from '../responsive/header';
import { tmplLayer } from '../responsive/templates';
import { Viewport } from '../responsive/viewport';

/** What a bank or a product has registered. Where there is nothing, the registry says so in plain words. */
function registered(position: 'header' | 'footer'): string | undefined {
  const content = String(PLHFR.getContent('jqui', position));
  return content.includes('<') ? content : undefined;
}

/** The usual one, or a template of the bank's in its place. */
export class StackHeader extends TabHeader {
  protected override get markup(): string | undefined {
    return registered('header');
  }
}

/** There is no usual one. */
export class StackFooter extends Component {
  declare parentElem: string;

  override initialize(): void {
    const markup = registered('footer');
    if (markup) document.querySelector(this.parentElem)!.prepend(new tmplLayer('').make(markup));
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
