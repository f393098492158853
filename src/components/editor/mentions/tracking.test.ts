/*
 * Checks the steps of a typed mention as tables, where a row gives the keyword so far, one input
 * and the step expected. The platforms have a table each because their events differ, and the last
 * table covers the search among the candidates.
 */
import { expect, test } from 'vitest';
import { findSuggestions, handleOnBeforeInput, handleOnPressKey } from './tracking';

test.each([
  [null, 'insertText', '@', 'start'],
  [null, 'insertText', 'a', undefined],
  ['jo', 'insertText', '@', undefined],
  ['jo', 'insertText', 's', { keyword: 'jos' }],
  ['jo', 'insertText', ' ', 'stop'],
  ['jo', 'insertCompositionText', 'josé', { keyword: 'josé' }],
  ['j', 'insertCompositionText', '@\u200cjo', { keyword: 'jo' }],
  ['j', 'insertCompositionText', '', 'stop'],
  ['j', 'deleteContentBackward', null, { keyword: '' }],
  ['', 'deleteContentBackward', null, 'stop'],
  ['jo', 'insertParagraph', null, 'stop'],
  ['jo', 'formatBold', null, undefined],
])('Android, keyword %j: %s %j', (keyword, inputType, data, step) => {
  expect(handleOnBeforeInput(keyword, { inputType, data })).toEqual(step);
});

// The key code decides whether a key continues the keyword: 209 is Ñ, a letter, while 190 gives ¾,
// which stops it. The at sign is recognised by its key, as it shares code 50 with the 2.
test.each([
  ['jo', '@', 50, 'start'],
  [null, 'a', 65, undefined],
  ['jo', 's', 83, { keyword: 'jos' }],
  ['jo', 'ñ', 209, { keyword: 'joñ' }],
  ['jo', '2', 50, { keyword: 'jo2' }],
  ['jo', '.', 190, 'stop'],
  ['jo', 'Backspace', 8, { keyword: 'j' }],
  ['', 'Backspace', 8, 'stop'],
])('iOS, keyword %j: key %j', (keyword, key, keyCode, step) => {
  expect(handleOnPressKey(keyword, { key, keyCode })).toEqual(step);
});

// Case and accents do not count. The entry for everyone is offered while the keyword is empty, but
// no keyword finds it.
test.each([
  ['jose', [1, 2]],
  ['PÉR', [1]],
  ['todos', []],
  ['', ['all', 1, 2]],
])('the keyword %j suggests %j', (keyword, ids) => {
  const candidates = [
    { idPersona: 'all', nombre: 'Todos' },
    { idPersona: 1, nombre: 'José', apellidos: 'Pérez' },
    { idPersona: 2, nombre: 'JOSEFA', apellidos: 'Ruiz' },
  ];
  expect(findSuggestions(candidates, keyword).map(({ idPersona }) => idPersona)).toEqual(ids);
});
