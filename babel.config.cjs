// A browser runs worklets as the plain functions that they are, so it is not sent their source text as well.
const webWorklets = ['react-native-worklets/plugin', { omitNativeOnlyData: true, substituteWebPlatformChecks: true }];

module.exports = (api) =>
  api.caller((caller) => caller?.platform === 'web')
    ? { presets: [['babel-preset-expo', { worklets: false, reanimated: false }]], plugins: [webWorklets] }
    : { presets: ['babel-preset-expo'] };
