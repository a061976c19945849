/*
 * Passes the item's bound model value to the form's 'vyrexternalplugin' handler, at construction
 * and on every later setValue; what the handler returns replaces the element's content, and an
 * empty answer leaves it as it was.
 */
import { boundValue } from '../../forms/model';
import { Item, type DrawnConfig } from './item';

/** A place on the form that the form's own rules fill. */
export class vyrExternalPlugin extends Item {
  constructor(config: DrawnConfig) {
    super(config);
    this.setValue(boundValue(config.model.getModelData(), config));
  }

  setValue(value: unknown): void {
    const { fm } = this.config;
    const content = fm.callHandler('vyrexternalplugin', this.itemId, fm, 'vyrexternalplugin', this.itemId, value);
    if (content) this.element.replaceChildren('getComponentDOM' in content ? content.getComponentDOM() : content);
  }
}
