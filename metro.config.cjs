const path = require('node:path');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push('woff2');

// A module runs when something of it is first used, not when it is imported. Only `import 'x'` runs at once.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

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
