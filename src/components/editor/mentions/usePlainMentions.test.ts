/*
 * Runs the hook inside a small host that keeps the text, as the owner of a field does. Whole texts
 * are fed in and no selection events are sent, so the hook has to work out the cursor from the
 * difference between two texts.
 */
import { act, renderHook } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { usePlainMentions } from './usePlainMentions';

const ana = { idPersona: 1, nombre: 'Ana', apellido1: 'Ruiz' };
const people = [ana, { idPersona: 2, nombre: 'Óscar', apellido1: 'Gil' }];

function field(initial = '') {
  const { result } = renderHook(() => {
    const [text, setText] = useState(initial);
    return usePlainMentions(text, setText, people);
  });
  const type = (...texts: string[]) => {
    // One `act` per text lets the hook render in between, and `result.current` is read afresh
    // because the handlers close over the text of their render.
    for (const text of texts) act(() => result.current.input.onChangeText(text));
  };
  return { result, type };
}

// In the last row both texts end in " adiós", 6 characters, so the cursor is placed right after
// the at sign and the keyword becomes "ru". A closed strip counts 2 because a null keyword filters
// nothing.
test.each([
  ['', ['@'], true, 2],
  ['', ['@', '@o', '@os'], true, 1],
  ['', ['@', '@o', '@'], true, 2],
  ['', ['@', '@o', '@o '], false, 2],
  ['hola ', ['hola @', 'hola '], false, 2],
  ['hola  adiós', ['hola @ adiós', 'hola @ru adiós'], true, 1],
])('from "%s", typing %j leaves the strip open: %s, with %i persons', (initial, texts, open, count) => {
  const { result, type } = field(initial);
  type(...texts);
  expect([result.current.list.open, result.current.list.suggestionsData.length]).toEqual([open, count]);
});

test.each([
  ['', [], '@Ana_Ruiz '],
  ['Para @Oscar_Gil y', [], 'Para @Oscar_Gil y @Ana_Ruiz '],
  ['Hola ', ['Hola @', 'Hola @an'], 'Hola @Ana_Ruiz '],
  ['Hola , mira', ['Hola @, mira', 'Hola @a, mira'], 'Hola @Ana_Ruiz , mira'],
])('from "%s", typing %j and choosing Ana gives "%s"', (initial, texts, expected) => {
  const { result, type } = field(initial);
  type(...texts);
  act(() => result.current.list.onUserSelected(ana));
  expect([result.current.input.value, result.current.list.open]).toEqual([expected, false]);
});
