const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** One of the browser's databases, opened when it is first needed. Gives the way to take a step in one of its stores. */
export function database<Store extends string>(name: string, stores: readonly Store[]) {
  let opened: Promise<IDBDatabase> | undefined;
  const open = () => {
    const request = indexedDB.open(name, 1);
    request.onupgradeneeded = () => stores.forEach((store) => request.result.createObjectStore(store, { autoIncrement: true }));
    return done(request);
  };
  return async <T>(store: Store, step: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> => {
    const database = await (opened ??= open());
    return done(step(database.transaction(store, 'readwrite').objectStore(store)));
  };
}
