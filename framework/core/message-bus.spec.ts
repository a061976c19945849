/*
 * Checks that publishing survives handlers that leave or throw midway, and that a topic without
 * subscribers is harmless.
 */
import { expect, test } from 'vitest';
import { MessageBus } from './message-bus';

test('each namespace hears a topic once, whatever the others do', () => {
  const heard: string[] = [];
  const hear = (name: string) => (payload: string, topic: string) => heard.push(`${name}: ${payload} ${topic}`);
  MessageBus.subscribe('rain', 'roof', null, hear('old roof'));
  MessageBus.subscribe('rain', 'leaver', null, () => MessageBus.unsubscribe('rain', 'leaver'));
  MessageBus.subscribe('rain', 'broken', null, () => {
    throw new Error('leaks');
  });
  MessageBus.subscribe('rain', 'garden', null, hear('garden'));
  // Takes over the place of the first "roof" and not the end of the queue, so it is heard before
  // "garden".
  MessageBus.subscribe('rain', 'roof', null, hear('new roof'));

  MessageBus.publish('rain', 'heavy');
  MessageBus.publish('snow', 'light');
  expect(heard).toEqual(['new roof: heavy rain', 'garden: heavy rain']);
});
