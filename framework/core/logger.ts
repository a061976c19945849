type Write = (...values: unknown[]) => void;
export interface Logger {
  log: Write;
  debug: Write;
  error: Write;
  info: Write;
  assert: Write;
}

const silent: Write = () => {};
const quiet: Logger = { log: silent, debug: silent, error: silent, info: silent, assert: silent };

const talking: Logger = {
  log: (...values) => console.log(...values),
  debug: (name, value) => console.log(`DEBUG: ${name}==${value}`),
  error: (...values) => console.error(...values),
  info: (...values) => console.info(...values),
  assert: (condition, ...values) => console.assert(Boolean(condition), ...values),
};

/** Never log passwords, keys or account data: a support engineer may read the console. */
export let LOGGER: Logger = talking;

/** The phone's home page turns logging off. */
export function setLogging(enabled: boolean): void {
  LOGGER = enabled ? talking : quiet;
}

const told = new Set<string>();

/**
 * Says once in the console why the bank's description leaves a place empty. Customers' pages say it too, so `gap` names only parts of that
 * description.
 */
export function tellGap(gap: string): void {
  if (!told.has(gap)) console.warn(gap);
  told.add(gap);
}
