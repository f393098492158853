const { readdirSync } = require('node:fs');
const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push('woff2');

const filesIn = (folder) =>
  readdirSync(path.join(__dirname, folder), { recursive: true }).map((file) => path.join(__dirname, folder, file));

// In the browser, what a library imports runs when it is first used, so most of it never does. Our own imports keep
// running at once: some of our modules register themselves as they load.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (entryPoints, options, getDependencies) => {
  const defaults = await getTransformOptions(entryPoints, options, getDependencies);
  if (options.platform !== 'web') return defaults;
  const ours = [path.join(__dirname, 'index.ts'), ...['src', 'gallery', 'bench'].flatMap(filesIn)];
  const blockList = Object.fromEntries(ours.map((file) => [file, true]));
  return { ...defaults, transform: { ...defaults.transform, inlineRequires: { blockList } } };
};

// Expo knows one entry per project, so the other pages take its place while it is resolved.
const entries = { gallery: 'gallery/index.ts', blank: 'bench/blank.tsx', bench: 'bench/inApp.ts' };
const entry = entries[process.env.QUELVA_PAGE];
if (entry) {
  config.resolver.resolveRequest = (context, name, platform) =>
    /^\.\/index(\.ts)?$/.test(name) && path.resolve(context.originModulePath) === __dirname
      ? { type: 'sourceFile', filePath: path.join(__dirname, entry) }
      : context.resolveRequest(context, name, platform);
}

module.exports = config;
