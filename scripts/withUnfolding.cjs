const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/**
 * The two screens of a folding phone may differ in density. Unless the app says that it copes with that, Android starts
 * its window anew at each unfolding, and what was being typed is gone.
 */
module.exports = (config) =>
  withAndroidManifest(config, (project) => {
    const { $: window } = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    const changes = window['android:configChanges']?.split('|') ?? [];
    window['android:configChanges'] = [...new Set([...changes, 'density'])].join('|');
    return project;
  });
