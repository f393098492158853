import { Session } from 'node:inspector/promises';
import { source } from './phone';

/** Nothing native lies under these: the one has empty twins of the browser's functions, the other is plain React. */
const LEFT_OUT = ['pointer', 'frame/onFirstUse'];

/** Babel's helpers and the getters of a module's exports. */
const ADDED_BY_THE_BUNDLER = /^(get|_.*)$/;

/** Call it before a phone starts. Its result names the files of `src/platform/` of whose functions none has run. */
export async function watchPlatform() {
  const inspector = new Session();
  inspector.connect();
  await inspector.post('Profiler.enable');
  await inspector.post('Profiler.startPreciseCoverage', { callCount: false, detailed: false });

  return async (load: (file: string) => unknown) => {
    const files = [...source.matchAll(/\],"src\/platform\/(.+)\.tsx?"\);$/gm)].map(({ 1: name = '', index: end }) => ({
      name,
      start: source.lastIndexOf('\n__d(function', end),
      end,
    }));
    if (files.length === 0) throw new Error('The bundle names its modules in another way now');
    // The engine knows a module's functions only once the module has run.
    for (const { name } of files) load(name);
    const { result } = await inspector.post('Profiler.takePreciseCoverage');
    inspector.disconnect();
    const functions = result
      .filter(({ url }) => url === 'android.bundle')
      .flatMap((script) => script.functions)
      .filter(({ functionName }) => functionName && !ADDED_BY_THE_BUNDLER.test(functionName))
      .flatMap(({ ranges }) => ranges);
    const isIdle = ({ name, start, end }: (typeof files)[number]) => {
      const own = functions.filter(({ startOffset }) => startOffset > start && startOffset < end);
      return own.length > 0 && own.every(({ count }) => count === 0) && !LEFT_OUT.includes(name);
    };
    return files.filter(isIdle).map(({ name }) => name);
  };
}
