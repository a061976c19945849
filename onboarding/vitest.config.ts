import { defineConfig } from 'vitest/config';

// A machine that others use too may pause at a bad moment.
export default defineConfig({ test: { testTimeout: 20_000, retry: process.env.CI ? 2 : 0 } });
