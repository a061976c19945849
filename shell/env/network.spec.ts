/*
 * Checks that network changes are published only when the phone goes online or offline, and how
 * connection types become labels.
 */
import { expect, test } from 'vitest';
import { MessageBus } from '../../framework/core/message-bus';
import { labelOf, network, type NetworkState } from './network';

test('only a change between online and offline is told', () => {
  const told: unknown[] = [];
  MessageBus.subscribe('pelmor.env.network.stateChanged', 'test', null, ({ network }) => told.push(network));
  // Catches the function that `network` hands to a handler, so the test can play the phone's part.
  let change!: (state: NetworkState, type: string) => void;
  network.setHandler({ init: (given) => (change = given) });

  change('INACTIVE', 'None');
  change('ACTIVE', 'WiFi');
  change('ACTIVE', 'Cell_4G');
  expect(told).toEqual([
    { State: 'INACTIVE', NetworkType: 'None', OldState: 'ACTIVE' },
    { State: 'ACTIVE', NetworkType: 'WiFi', OldState: 'INACTIVE' },
  ]);
  // The switch from WiFi to 4G happened while online, so the stored type stayed as well.
  expect(network.getNetworkType()).toBe('WiFi');
});

test.each([
  ['wifi', {}, 'WiFi'],
  ['wifi', { type: 'ethernet' }, 'Ethernet'],
  ['cellular', { effectiveType: 'slow-2g' }, 'Cell_2G'],
  ['cellular', {}, 'Cell'],
  ['satellite', {}, 'Unknown'],
])('%s with %o reads %s', (type, detail, label) => expect(labelOf(type, detail)).toBe(label));
