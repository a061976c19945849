/** Where an error arose, without its message: that may quote what the user typed or the bank sent. */
export const placesOf = (error: unknown): string => {
  const { name = 'Error', stack = '' } = (error ?? {}) as Partial<Error>;
  return [name, ...(stack.match(/[\w-]+\.[jt]s:\d+:\d+/g) ?? [])].join(' ');
};

async function log(error: unknown): Promise<void> {
  const support = await import('./support-log');
  if (!support.pelmorLogger) await support.loadPelmorFileLogObj();
  await support.logToFile(placesOf(error), support.VQM_LOG_CONSTANTS.ERROR);
}

/** Keeps what went wrong on this page for the support log. */
export function logErrors(): void {
  addEventListener('error', ({ error }) => void log(error).catch(() => {}));
  addEventListener('unhandledrejection', ({ reason }) => void log(reason).catch(() => {}));
}
