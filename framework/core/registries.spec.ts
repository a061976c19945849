/*
 * Pins down how the registries find code by name and what callers get on a miss. The registries
 * are module-level objects that keep their entries from one test to the next, so each test
 * registers under names of its own. A miss differs by registry: undefined, null, an empty object
 * or a fixed text.
 */
import { expect, test, vi } from 'vitest';
import { PLCR } from './component-registry';
import { LOGGER } from './logger';
import { PLHFR, VABR, VMHR, VWEH, VWSH, workspaceChangeHandlers } from './registries';

class First {}
class Second {}

test('a class is found by its exact key, in any order; the last registration wins', () => {
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  PLCR.registerCmp({ COMP_TYPE: 'CARD', VIEW_TYPE: 'ADS' }, First);
  PLCR.registerCmp({ VIEW_TYPE: 'ADS', COMP_TYPE: 'CARD' }, Second);
  expect(PLCR.getCmp({ VIEW_TYPE: 'ADS', COMP_TYPE: 'CARD' })).toBe(Second);
  expect(error).not.toHaveBeenCalled();
  // Part of a key is no match: without VIEW_TYPE the lookup misses and logs the one error counted
  // below.
  expect(PLCR.getCmp({ COMP_TYPE: 'CARD' })).toBeUndefined();
  expect(error).toHaveBeenCalledTimes(1);
});

test('plug-ins wrap a copy of the class, the last one outermost', () => {
  const steps: string[] = [];
  const advice = (name: string) => ({
    draw: { before: () => void steps.push(`${name} before`), after: () => void steps.push(`${name} after`) },
  });
  class Chart {
    constructor(private readonly config: { title: string }) {}
    draw() {
      steps.push(this.config.title);
      return 'drawn';
    }
  }
  PLCR.registerCmp({ COMP_TYPE: 'PLAIN' }, Chart);
  PLCR.registerPlugin('print', advice('print'));
  PLCR.registerPlugin('watch', advice('watch'));
  PLCR.registerCmpWithPlugin({ COMP_TYPE: 'ADVISED' }, { COMP_TYPE: 'PLAIN' }, ['print', 'watch']);

  const Advised = PLCR.getCmp({ COMP_TYPE: 'ADVISED' })!;
  expect(new Advised({ title: 'chart' }).draw()).toBe('drawn');
  // The plug-in named last runs first before the call and last after it; the title in the middle
  // shows that the configuration reaches the wrapped class.
  expect(steps).toEqual(['watch before', 'print before', 'chart', 'print after', 'watch after']);
  expect(PLCR.getCmp({ COMP_TYPE: 'PLAIN' })).toBe(Chart);
});

test('a function handler is called, another is the answer, a miss gives an empty object', () => {
  const settings = { exit: 'CLOSE' };
  VABR.registerHandler('SAVE', 'FORM', (config: { amount: number }) => config.amount);
  VABR.registerHandler('EXIT', 'FORM', settings);
  expect(VABR.executeHandler('SAVE', 'FORM', { amount: 5 })).toBe(5);
  expect(VABR.executeHandler('EXIT', 'FORM', {})).toBe(settings);
  // The parts join to "constructor_FORM", which the map lacks, so `run` turns undefined into {}.
  // `getHandler` below gets its {} from the registry's `miss` instead.
  expect(VABR.executeHandler('constructor', 'FORM', {})).toEqual({});
  expect(VABR.getHandler('NONE', 'FORM')).toEqual({});
});

test('conditions and menu handlers share one registry', () => {
  // View IDs and menu IDs share one map, so an equal ID would overwrite the other entry.
  VMHR.registerCondition('ACCOUNTS', ({ data }) => (data.active ? ['PAY'] : []));
  VMHR.registerHandler('PAY', ({ record }) => record.data.account);
  expect(VMHR.getCondition('ACCOUNTS')?.({ data: { active: true } })).toEqual(['PAY']);
  expect(VMHR.executeHandler('PAY', { record: { data: { account: '12' } } })).toBe('12');
  expect(VMHR.getCondition('CARDS')).toBeUndefined();
});

test('an unknown workspace change falls back to the default handler', () => {
  // This must precede the default's registration, which nothing here undoes; afterwards the same
  // call gives 1 + 1 = 2.
  expect(workspaceChangeHandlers.executeHandler('HOME', 1)).toEqual({});
  workspaceChangeHandlers.registerDefaultHandler((config: number) => config + 1);
  expect(workspaceChangeHandlers.executeHandler('HOME', 1)).toBe(2);
});

test('what callers get for names that nobody registered', () => {
  expect(VWEH.getHandler('WIDGET', 'CELL_CLICK')).toBeNull();
  expect(VWSH.getServiceList('WIDGET')).toBeUndefined();
  expect(PLHFR.getContent('jqm', 'header')).toBe('The Header or Footer is NOT configured');
});
