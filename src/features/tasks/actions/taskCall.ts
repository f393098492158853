import { type CallOptions, callServer, saveOnServer } from '@/service/callServer';
import type { Params } from '@/service/records';

/** Asks the server to list the task among the person's recent content. */
export const RECENT = { marcarReciente: true };

const inTaskVersion =
  (call: typeof callServer) =>
  <Result = unknown, Data = Result>(method: string, params: Params, options?: CallOptions<Result, Data>) =>
    call<Result, Data>(method, { version: 4, ...params }, { ...options });

export const readTasks = inTaskVersion(callServer);
export const saveTasks = inTaskVersion(saveOnServer);
