const { CodeGenerator, withMainActivity } = require('expo/config-plugins');

const ON_CREATE = `    // Whatever the restored intent held was taken when it first came.
    if (savedInstanceState != null) intent = Intent(Intent.ACTION_MAIN)
    markTextFile(intent)`;

const MEMBERS = `  // The program may still be starting, and asks for the intent once it runs.
  override fun onNewIntent(intent: Intent) {
    markTextFile(intent)
    setIntent(intent)
    super.onNewIntent(intent)
  }

  // The sharing library takes "text/plain" for a text in the intent, and would see nothing in a text file.
  private fun markTextFile(intent: Intent) {
    if (intent.type == "text/plain" && !intent.hasExtra(Intent.EXTRA_TEXT)) intent.setType("text/*")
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
    const imported = insert(modResults.contents, 'intent-import', 'import android.content.Intent', /^import /, 0);
    const restored = insert(imported, 'restored-intent', ON_CREATE, /super\.onCreate\(/, 0);
    const contents = insert(restored, 'new-intent', MEMBERS, /class MainActivity/, 1);
    return { ...project, modResults: { ...modResults, contents } };
  });
