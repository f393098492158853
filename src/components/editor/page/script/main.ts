// The script of the editor's page. It runs in the frame, not in the app: `npm run editor-page` turns it into text.
import { type Format, formatCommands, MENTION_CLASS, type PageCommands, type PageSetup } from '../protocol';
import { isEmpty, loadContent, readContent } from './content';
import { app, caret, editor, exec, focus, queryCommandState, revealCaret } from './dom';
import { applyFormat } from './formats';
import {
  deleteTrackingMention,
  insertMentions,
  insertTrackingMarker,
  selectBareMention,
  typedMention,
} from './mentions';
import { insertPicture, reportPress, showLocalPicture, updateImageSize } from './pictures';

/**
 * Unset until `load` runs, and while it is unset no key, `beforeinput` or `mentionLeft` message
 * goes out.
 */
let keyEvents: PageSetup['keyEvents'];
let reportedHtml = '';
let reportedFormats = '';
/**
 * Edits made through `exec` fire the same input events as typing. While this is set the input
 * listeners stand back, so a command of several steps yields one report at its end and not one for
 * each half-done step.
 */
let isRunningCommand = false;

/** Nothing is reported until the content differs from what was loaded, so an untouched text comes back as it came. */
function reportChange() {
  editor.classList.toggle('empty', isEmpty());
  const html = readContent();
  if (html !== reportedHtml) app.post({ type: 'change', html });
  reportedHtml = html;
}

function reportFormats() {
  const formats = (Object.keys(formatCommands) as Format[]).filter((name) => queryCommandState(formatCommands[name]));
  // The joined names stand for the whole list, so moving the caret through text of the same
  // formats posts nothing.
  if (formats.join() !== reportedFormats) app.post({ type: 'formats', formats });
  reportedFormats = formats.join();
}

/**
 * Wraps an edit that needs the caret: focus comes first, since the edit works on the selection,
 * and scrolling last, since the edit may have moved the caret. Commands listed without it leave
 * focus and scrolling alone.
 */
const atCaret =
  <Argument>(edit: (argument: Argument) => void) =>
  (argument?: Argument) => {
    focus();
    edit(argument as Argument);
    revealCaret();
  };

const commands: PageCommands = {
  load(setup) {
    keyEvents = setup.keyEvents;
    editor.setAttribute('aria-label', setup.label);
    editor.setAttribute('aria-placeholder', setup.placeholder);
    loadContent(setup.html);
    // Read back from the page rather than taken from `setup.html`, because the page may write the
    // same content differently. The report that follows this command then finds no difference and
    // posts no change.
    reportedHtml = readContent();
    editor.contentEditable = 'true';
    exec('defaultParagraphSeparator', 'p');
  },
  focusContentEditor: atCaret(() => {}),
  dismissKeyboard: () => editor.blur(),
  format: atCaret(applyFormat),
  insertText: atCaret((text: string) => exec('insertText', text)),
  insertMentionQuelva: atCaret(insertMentions),
  insertImageHTML: atCaret(insertPicture),
  insertTrackingMarker,
  quelvaDeleteTrackingMention: deleteTrackingMention,
  updateImageSize,
  showLocalPicture,
};

// The `finally` block runs even when a command throws; otherwise the flag would stay set and
// typing would no longer be reported.
app.listen(({ name, argument }) => {
  isRunningCommand = true;
  try {
    commands[name](argument as never);
  } finally {
    isRunningCommand = false;
    reportChange();
    reportFormats();
  }
});

function checkMentionLeft() {
  if (keyEvents && !typedMention()) app.post({ type: 'mentionLeft' });
}

editor.addEventListener('input', () => {
  if (isRunningCommand) return;
  reportChange();
  reportFormats();
});

editor.addEventListener('keydown', ({ key, keyCode }) => {
  if (keyEvents === 'keyDown') app.post({ type: 'keyDown', event: { key, keyCode } });
});

// This event comes before the browser deletes, so a selection widened here is what the deletion
// then takes.
editor.addEventListener('beforeinput', ({ data, inputType }) => {
  if (isRunningCommand) return;
  if (inputType === 'deleteContentBackward') selectBareMention();
  if (keyEvents === 'beforeInput') app.post({ type: 'beforeInput', event: { data, inputType } });
});

editor.addEventListener('keyup', ({ key }) => {
  if (/^(Arrow|Page|Home|End)/.test(key)) checkMentionLeft();
});

editor.addEventListener('click', ({ target }) => {
  checkMentionLeft();
  if (target instanceof HTMLImageElement && !target.classList.contains(MENTION_CLASS)) reportPress(target);
});

document.addEventListener('selectionchange', () => {
  caret();
  reportFormats();
});

// The keyboard and the mention strip take room from the page.
addEventListener('resize', () => {
  if (editor.matches(':focus')) revealCaret();
});

app.post({ type: 'started' });
