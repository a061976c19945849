import { build, type Rollup } from 'vite';

let made: Promise<string> | undefined;

/** The script that plays a phone's readers in a browser. Only this server has it: the app that customers get holds none of it. */
export const standIns = (): Promise<string> => (made ??= make());

async function make(): Promise<string> {
  const lib = { entry: 'platform/stand-in/readers.ts', formats: ['es' as const] };
  const built = await build({ configFile: false, publicDir: false, logLevel: 'error', build: { write: false, lib } });
  return ([built].flat()[0] as Rollup.RollupOutput).output[0].code;
}
