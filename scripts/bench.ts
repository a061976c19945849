// Measures the built pages against their budgets, in a browser on a processor slowed four times. Run it on an idle machine.
import { serve } from '@hono/node-server';
import { chromium } from '@playwright/test';
import { execSync } from 'node:child_process';
import type { AddressInfo } from 'node:net';
import { bank, keepHeaders } from '../sandbox/bank';
import { measureDesktop } from './bench/desktop';
import { measureSlowLine } from './bench/line';
import { measurePhone } from './bench/phone';
import { areAllWithin } from './bench/tools';

/**
 * Port 0 lets the system pick a free port, which is read back below.
 */
const server = serve({ fetch: bank().fetch, ...keepHeaders, port: 0, hostname: '127.0.0.1' });
// The event fires once, so waiting for it after the server is up would never end.
if (!server.listening) await new Promise((done) => server.once('listening', done));
const baseURL = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
const browser = await chromium.launch({ executablePath: execSync('command -v chromium', { encoding: 'utf8' }).trim() });
const parts = { phone: measurePhone, desktop: measureDesktop, line: measureSlowLine };
try {
  // An argument such as "phone" runs that part alone; without one, all three run in turn.
  for (const [name, measure] of Object.entries(parts)) if ((process.argv[2] ?? name) === name) await measure(browser, baseURL);
} finally {
  // Also runs when a measurement throws, so no browser is left behind.
  await browser.close();
  server.close();
}
// Set after all parts, so one exceeded budget doesn't stop the others.
process.exitCode = areAllWithin() ? 0 : 1;
