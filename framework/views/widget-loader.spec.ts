/*
 * Builds real Apps objects, but with a script loader that calls back at once, so that the whole
 * way from metadata to placement is over when the constructor returns. The container is one
 * appendChild mock, and its first argument is what the widget got as its place.
 */
import { expect, test, vi } from 'vitest';
import type { FrameConfig, View, WidgetFrame } from '../binding';
import { PLCR } from '../core/component-registry';
import { LOGGER } from '../core/logger';
import { VWEH } from '../core/registries';
import { VYRDOWNLOADMGR } from '../core/script-sets';
import { TMM } from './model';
import { VWEC } from './multi-view';
import { Apps, appRegisterMap } from './widget-loader';

vi.spyOn(LOGGER, 'error').mockReturnValue();
/**
 * load() reads the placement right after construction, so the callback must not wait.
 */
const requestScripts = vi.spyOn(VYRDOWNLOADMGR, 'requestScripts').mockImplementation((_keys, callback) => callback?.());
PLCR.registerCmp({ COMP_TYPE: 'LIST' }, class {});
PLCR.registerCmp(
  { COMP_TYPE: 'PORTLET' },
  class {
    constructor(readonly config: FrameConfig) {}
  } as unknown as new (config: FrameConfig) => WidgetFrame,
);

function load(WIDGET_ID: string, kind: string) {
  TMM.setViews(WIDGET_ID, { VIEW_MD: { VIEW_ID: `${WIDGET_ID}_VIEW`, FLD_VIEW_TYPE: kind } });
  const appendChild = vi.fn();
  const app = new Apps({ widgetConfig: { WIDGET_ID, BLOCK_POSITION: 'CENTER' }, widgetContainer: { appendChild } });
  return { app, placed: appendChild.mock.calls[0][0] };
}

test('a widget gets its scripts, its frame and its place; one of an unknown kind gets no place', () => {
  // makeCustomView catches this error, and the widget is placed all the same.
  appRegisterMap.set('W1', () => {
    throw new Error('a broken product view');
  });
  const known = load('W1', 'LIST');
  expect(requestScripts).toHaveBeenLastCalledWith('LIST_VIEW', expect.anything());
  expect(known.placed).toMatchObject({ PORTLET: known.app.portlet, BLOCK_POSITION: 'CENTER', scope: known.app });

  // A frame is made for the unknown kind too, but the container gets an empty item.
  const unknown = load('W2', 'NOVEL');
  expect([unknown.placed, unknown.app.portlet]).toEqual([{}, expect.anything()]);
});

test('product handlers answer widget events with the multi-view as receiver', () => {
  const { app } = load('W3', 'LIST');
  app.viewObj = {} as View;
  app.registerListener(VWEC.EXTRA_PARAMS_HDLR, () => 'first');
  // An arrow function would ignore the receiver that this test is about.
  VWEH.registerHandler('W3', VWEC.EXTRA_PARAMS_HDLR, function (this: Apps, start: number) {
    return [this.mvh.vmd?.VIEW_MD?.VIEW_ID, this.itemId, start];
  });
  // The listener's answer comes before that of the product's handler, and both are kept.
  expect(app.getMVObj().raiseEvent(VWEC.EXTRA_PARAMS_HDLR, 5)).toEqual(['first', ['W3_VIEW', 'W3', 5]]);
});
