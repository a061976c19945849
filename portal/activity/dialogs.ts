import { told } from '../shell/ask';

/** OK also closes the window that the message is about. */
export const processDialog = (title: string, message: string, detailWindow?: { close(): void }): void =>
  void told({ title, message }).then(() => detailWindow?.close());

export const ErrorDialog = (title: string, message: string): void => processDialog(title, message);
