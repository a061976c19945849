import { Watch } from '../platform';

/** Listens to the paired watch for as long as the page lives. What answers it is loaded with its first request. */
export const initializeWorm = (): void =>
  void Watch.addListener('request', async (request) => (await import('./watch')).answerWatch(request));
