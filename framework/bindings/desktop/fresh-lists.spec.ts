// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { requestEvents } from '../../core/request-events';
import './fresh-lists';

// Only a request with a REQUEST_ID counts as a change; without one the handler would return before
// it starts its timer, and the first list would stay unread too.
test('a change at the bank shows in all lists but those in which the user has chosen or typed something', () => {
  // The lists are read 500 ms after the last request, so the clock must be a false one before the
  // event is raised.
  vi.useFakeTimers();
  document.body.innerHTML = '<div id="CONTENT_DIV"></div>';
  const listed = (more: object) => {
    const view = { keepsPlace: true, reloadData: vi.fn(), ...more };
    const element = Object.assign(document.createElement('vyr-widget'), {
      frame: { mvConf: { viewObj: view }, leave: vi.fn() },
      // Widgets out of sight are passed over, so each one here has to say that it can be seen.
      checkVisibility: () => true,
    });
    document.getElementById('CONTENT_DIV')!.append(element);
    return view;
  };
  const views = [{}, { getSelectedData: () => [{}] }, { holdsInput: true }].map(listed);
  requestEvents.raise('requestcomplete', { params: { REQUEST_ID: '1' } });
  vi.runAllTimers();
  expect(views.map(({ reloadData }) => reloadData.mock.calls.length)).toEqual([1, 0, 0]);
});
