const stores = ['secrets', 'files', 'mail', 'watch'] as const;
export type StoreName = (typeof stores)[number];

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

let opened: Promise<IDBDatabase> | undefined;

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('device', 1);
  request.onupgradeneeded = () => stores.forEach((name) => request.result.createObjectStore(name, { autoIncrement: true }));
  return done(request);
}

/** One step in the database that stands for the phone's own memory. */
export async function inStore<T>(name: StoreName, step: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const database = await (opened ??= open());
  return done(step(database.transaction(name, 'readwrite').objectStore(name)));
}
