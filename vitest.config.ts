/*
 * Sets up two test projects on one shared base: tools runs the sandbox and script tests in node,
 * and app runs the source tests in happy-dom. The app project also passes sources through the
 * worklets plugin and bundles its packages beforehand, with pictures and fonts replaced by their
 * names.
 */
import { fileURLToPath } from 'node:url';
import { transformAsync } from '@babel/core';
import { defineConfig, type Plugin } from 'vitest/config';

/**
 * Order decides: when both x.web.tsx and x.tsx exist, an import of ./x gets the web one. Sources
 * and bundled packages share this list, so both resolve alike.
 */
const webFirst = ['.web.tsx', '.web.ts', '.web.mjs', '.web.js', '.tsx', '.ts', '.mjs', '.js', '.jsx', '.json'];
/**
 * The trailing slash stays in the result, so replacing the @/ of @/core/records gives
 * src/core/records.
 */
const folder = (name: string) => fileURLToPath(new URL(`./${name}/`, import.meta.url));

/** Pictures and fonts inside packages become their own names. */
const assets = {
  name: 'assets-as-names',
  // The leading \0 is the bundler convention for a virtual module, which keeps other plugins from
  // looking for it on disk.
  resolveId: (id: string) => (/\.(png|jpe?g|gif|webp|svg|ttf)$/.test(id) ? `\0asset:${id}` : undefined),
  // The prefix is seven characters long, \0 counting as one, so \0asset:logo.png exports
  // "logo.png".
  load: (id: string) => (id.startsWith('\0asset:') ? `export default ${JSON.stringify(id.slice(7))}` : undefined),
};

/** Reanimated's hooks need their closures collected at build time, as the app's own build does. */
const worklets: Plugin = {
  name: 'worklets',
  enforce: 'pre',
  // Runs ahead of the normal transforms, while the code still holds types and JSX; the parser
  // plugins let Babel read them.
  async transform(code, id) {
    // Skips files outside src and files that mention none of these words, which spares them a
    // Babel pass.
    if (!/\/src\/.*\.tsx?$/.test(id) || !/reanimated|gesture-handler|worklet/.test(code)) return;
    const result = await transformAsync(code, {
      filename: id,
      babelrc: false,
      configFile: false,
      sourceMaps: true,
      parserOpts: { plugins: ['typescript', 'jsx'] },
      plugins: ['react-native-worklets/plugin'],
    });
    return result ? { code: result.code ?? code, map: result.map as never } : undefined;
  },
};

/** Packages written for Metro. Bundled once into a few files, they load in half a second. */
const bundled = [
  'react',
  'react/jsx-runtime',
  'react/jsx-dev-runtime',
  'react-dom',
  'react-dom/client',
  'react-native',
  'react-redux',
  '@testing-library/react',
  '@react-navigation/native',
  '@react-navigation/native-stack',
  'expo',
  'expo-font',
  'expo-image',
  'react-native-gesture-handler',
  'react-native-reanimated',
  'react-native-safe-area-context',
  'react-native-svg',
  'react-native-worklets',
  'react-native-zoom-toolkit',
];

/**
 * With isolate off, test files in a worker share loaded modules, so module state can outlive a
 * file; mocks and stubbed globals are undone between tests. The react-native alias matches the
 * whole name only, leaving packages such as react-native-svg alone.
 */
export default defineConfig({
  define: { __DEV__: 'true', 'process.env.EXPO_OS': '"web"' },
  resolve: {
    alias: [
      { find: /^react-native$/, replacement: 'react-native-web/dist/index.js' },
      { find: 'htmlparser2/Parser', replacement: `${folder('node_modules/htmlparser2')}dist/esm/Parser.js` },
      { find: /^@\//, replacement: folder('src') },
      { find: /^@test\//, replacement: folder('test') },
    ],
    extensions: webFirst,
  },
  test: {
    isolate: false,
    testTimeout: 60_000,
    expect: { poll: { timeout: 30_000, interval: 10 } },
    restoreMocks: true,
    unstubGlobals: true,
    projects: [
      {
        extends: true,
        test: { name: 'tools', environment: 'node', include: ['{sandbox,scripts}/**/*.test.ts'] },
      },
      {
        extends: true,
        plugins: [worklets],
        test: {
          name: 'app',
          environment: 'happy-dom',
          environmentOptions: { happyDOM: { width: 400, height: 800 } },
          include: ['src/**/*.test.{ts,tsx}'],
          setupFiles: ['test/setup.ts'],
          deps: {
            optimizer: {
              client: {
                enabled: true,
                include: bundled,
                rolldownOptions: {
                  plugins: [assets],
                  shimMissingExports: true,
                  moduleTypes: { '.js': 'jsx' },
                  resolve: { extensions: webFirst },
                },
              },
            },
          },
        },
      },
    ],
  },
});
