/*
 * Checks how chat notes are read from JSON, from the older HTML and from plain text. The name
 * "constructor" shows that a property inherited by all objects is not taken for a colour.
 */
import { expect, test } from 'vitest';
import { getNotebookPageFormChatMessage } from './NotebookUtils';

test.each([
  ['{"titulo":"Lista","texto":"<p>Pan</p>","color":"green"}', { title: 'Lista', text: '<p>Pan</p>', color: '#d0f4de' }],
  ['{"titulo":{},"texto":"Pan","color":"constructor"}', { title: '', text: 'Pan', color: '#fcf6bd' }],
  ["<span class='titulo'><b>Lista</b></span></br></br>Pan", { title: 'Lista', text: 'Pan', color: '#fcf6bd' }],
  ['42', { title: '42', text: '', color: '#fcf6bd' }],
])('the note %s is read', (texto, note) => expect(getNotebookPageFormChatMessage(texto)).toEqual(note));
