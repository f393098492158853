/*
 * Keeps reports in memory on the exposed twin: the latest user id, attributes merged by name so
 * that a repeated one replaces its value, and errors in order.
 */
import type { CrashReporter } from './crashReporter';
import { expose } from './twins';

export type CrashReporterTwin = {
  userId?: string;
  attributes?: Record<string, string>;
  errors: { message: string; stack?: string }[];
};

const twin = expose('crashReporter', { errors: [] });

export const crashReporter: CrashReporter = {
  setUserId(id) {
    twin.userId = id;
  },
  setAttribute(name, value) {
    twin.attributes = { ...twin.attributes, [name]: value };
  },
  recordError: ({ message, stack }) => void twin.errors.push({ message, stack }),
};
