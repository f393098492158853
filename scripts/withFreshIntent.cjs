const { CodeGenerator, withMainActivity } = require('expo/config-plugins');

const ON_CREATE = `    // Whatever the restored intent held was taken when it first came.
    if (savedInstanceState != null) intent = android.content.Intent(android.content.Intent.ACTION_MAIN)`;

const ON_NEW_INTENT = `  // The program may still be starting, and asks for the intent once it runs.
  override fun onNewIntent(intent: android.content.Intent) {
    setIntent(intent)
    super.onNewIntent(intent)
  }`;

/**
 * Android ends an app that has been away for a while, and restores its window when the person comes back: with the
 * intent that first opened it. Without this, that notice, link or share would open again at each such return, and a new
 * one would be missed.
 */
module.exports = (config) =>
  withMainActivity(config, ({ modResults, ...project }) => {
    const insert = (src, tag, newSrc, anchor, offset) =>
      CodeGenerator.mergeContents({ src, tag, newSrc, anchor, offset, comment: '//' }).contents;
    const restored = insert(modResults.contents, 'restored-intent', ON_CREATE, /super\.onCreate\(/, 0);
    const contents = insert(restored, 'new-intent', ON_NEW_INTENT, /class MainActivity/, 1);
    return { ...project, modResults: { ...modResults, contents } };
  });
