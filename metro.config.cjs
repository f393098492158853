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

config.resolver.resolveRequest = (context, name, platform) => {
  const origin = path.resolve(context.originModulePath);
  if (entry && /^\.\/index(\.ts)?$/.test(name) && origin === __dirname)
    return { type: 'sourceFile', filePath: path.join(__dirname, entry) };
  // The key-value store's native bridge starts the worklets' second engine wherever it finds that library, even for a
  // push. It does without it, and no worklet of ours touches the store.
  if (name === 'react-native-worklets' && origin.includes('react-native-nitro-modules')) return { type: 'empty' };
  return context.resolveRequest(context, name, platform);
};

module.exports = config;
