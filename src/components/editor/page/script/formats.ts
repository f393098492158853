import { type Format, formatCommands } from '../protocol';
import { exec, selection } from './dom';

/** How many signs lie between the caret and the end of its paragraph. Counting leaves the caret where it was. */
function signsToParagraphEnd() {
  const start = selection.getRangeAt(0).cloneRange();
  selection.modify('move', 'forward', 'paragraphboundary');
  let signs = 0;
  for (; selection.focusNode && start.comparePoint(selection.focusNode, selection.focusOffset) > 0; signs++) {
    const { focusNode, focusOffset } = selection;
    selection.modify('move', 'backward', 'character');
    if (selection.focusNode === focusNode && selection.focusOffset === focusOffset) break;
  }
  selection.collapse(start.endContainer, start.endOffset);
  return signs;
}

export function applyFormat(format: Format) {
  if (!format.endsWith('List') || !selection.isCollapsed) return void exec(formatCommands[format]);
  // Making a list of a paragraph sends the caret to its start.
  const signs = signsToParagraphEnd();
  exec(formatCommands[format]);
  selection.modify('move', 'forward', 'paragraphboundary');
  for (let moved = 0; moved < signs; moved++) selection.modify('move', 'backward', 'character');
}
