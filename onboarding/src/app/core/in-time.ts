import { firstValueFrom, from, timeout } from 'rxjs';

/** Milliseconds until something without an answer counts as failed. Pictures and scans take their time on a phone. */
export const patience = { plain: 20_000, files: 180_000 };

/** For files of the app that come when they are needed: on a line that is dead but not cut they neither arrive nor fail. */
export const inTime = <File>(file: Promise<File>): Promise<File> => firstValueFrom(from(file).pipe(timeout(patience.plain)));

/** Whether a new page can be loaded. */
export const isServerThere = (): Promise<boolean> =>
  inTime(fetch(location.href, { cache: 'no-store' })).then(
    ({ ok }) => ok,
    () => false,
  );
