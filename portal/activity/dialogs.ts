import { told } from '../shell/ask';

/** Shows a message. Its OK also closes the window that it is about. */
export const processDialog = (title: string, message: string, detailWindow?: { close(): void }): void =>
  void told({ title, message }).then(() => detailWindow?.close());

export const ErrorDialog = (title: string, message: string): void => processDialog(title, message);
