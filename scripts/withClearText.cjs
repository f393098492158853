const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Android blocks `http://` in release builds, and only the development profile may have such hosts. */
module.exports = (config, { allowed }) =>
  withAndroidManifest(config, (project) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults);
    application.$['android:usesCleartextTraffic'] = String(allowed);
    return project;
  });
