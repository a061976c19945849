/**
 * Runs single requests on the device's IndexedDB: the database is opened at first use and then
 * shared, and the request of each step becomes a promise.
 */
const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

let opened: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('onboarding', 1);
  // Runs while the database is new; without this store the transaction would throw.
  request.onupgradeneeded = () => request.result.createObjectStore('unsent');
  return done(request);
}

/** One step in the device's own memory, which has room for pictures too. */
export async function inStore<T>(step: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const database = await (opened ??= open());
  return done(step(database.transaction('unsent', 'readwrite').objectStore('unsent')));
}
