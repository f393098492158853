/*
 * Checks how descriptors become glyphs and how glyphs reach the screen. The first group calls
 * `readIcon` directly, with and without a screen's own settings. The second renders the components
 * and reads back the font family and code point, or presses them.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
import { describe, expect, test, vi } from 'vitest';
import { AppColors } from '../theme';
import { findGlyph, type GlyphName } from './glyphs';
import { GlyphiconsIcon, Icon, QuelvaGlyphIcon } from './Icon';
import type { IconDescriptor } from './IconDescriptor';
import { type ReaderName, readIcon } from './readers';

const { darkGray, primary, white } = AppColors;

// Spelling matters for each reader: `actionSheet` knows `Quelva` and, being strict, draws nothing
// for `quelva`, whereas `sidebarItem` knows `quelva` and falls back to the general font at size 20
// for `Quelva`.
describe('readers', () => {
  test.each<[ReaderName, IconDescriptor, object | undefined]>([
    ['actionSheet', { type: 'Quelva' }, { font: 'quelva', size: 22, color: darkGray }],
    ['actionSheet', { type: 'quelva' }, undefined],
    ['actionSheet', {}, undefined],
    ['actionSheet', { type: 'FontAwesome', solid: true, size: 40 }, { font: 'general', size: 22, solid: true }],
    ['select', { type: 'Glyphicons', color: 'red' }, { font: 'glyphicons', size: 18, color: 'red' }],
    ['selectForm', { size: 30 }, { font: 'general', size: 30, color: undefined }],
    ['selectForm2', { type: 'fontAwesome6' }, { font: 'general', size: 25 }],
    ['selectForm2', { type: 'identity' }, undefined],
    ['sidebarItem', { type: 'quelva' }, { font: 'quelva', size: 22, color: primary }],
    ['sidebarItem', { type: 'Quelva' }, { font: 'general', size: 20 }],
    ['plusMenu', {}, { size: 22, color: white, solid: true }],
  ])('%s reads %j', (reader, descriptor, expected) => {
    // `toMatchObject` compares only the fields that a row lists, so a row may leave out what it
    // does not test.
    const glyph = readIcon({ name: 'star', ...descriptor }, reader);
    if (expected) expect(glyph).toMatchObject(expected);
    else expect(glyph).toBeUndefined();
  });

  test("a screen's size and colour give way to the descriptor's only where the reader takes those", () => {
    const icon = { name: 'star', size: 30, color: 'red' } as const;
    const set = { size: 44, color: 'blue' };
    // `formRow` ignores the descriptor's size, so the screen's 44 beats both the 30 and the
    // reader's own 26.
    expect(readIcon(icon, 'formRow', set)).toMatchObject({ size: 44, color: 'red' });
    // `plusButton` has `ownSize`, so here the descriptor's 30 beats the screen's 44.
    expect(readIcon(icon, 'plusButton', set)).toMatchObject({ size: 30, color: 'red' });
    expect(readIcon({ name: 'star' }, 'formRow', set)).toMatchObject({ size: 44, color: 'blue' });
  });
});

describe('glyphs', () => {
  // Works only once the fonts count as loaded, because before that a glyph has neither family nor
  // text.
  function drawn(element: ReactElement) {
    const glyph = render(element).container.firstElementChild as HTMLElement;
    return [glyph.style.fontFamily, glyph.textContent.codePointAt(0)];
  }
  const general = (name: GlyphName) => findGlyph(name, 'general').code;

  // `crown` lies in two fonts, and the general one wins unless another is asked for. Weight
  // matters only in the general font, so a solid `cluster` stays in `glyphicons`.
  test.each([
    [() => <GlyphiconsIcon name="paperclip" />, 'glyphicons', 59392],
    [() => <GlyphiconsIcon name="crown" />, 'glyphicons', 59416],
    [() => <Icon name="cluster" solid />, 'glyphicons', 59396],
    [() => <QuelvaGlyphIcon name="glyph-quelva-cara-nada" />, 'glyph-quelva', 59401],
    [() => <Icon name="glyph-quelva-firmar" />, 'glyph-quelva', 59402],
    [() => <Icon name="crown" light />, 'icons-light', general('crown')],
    [() => <Icon icon={{ name: 'crown', solid: true }} reader="formRow" />, 'icons-solid', general('crown')],
  ])('case %# is drawn in its font, at its code point', (element, family, code) => {
    expect(drawn(element())).toEqual([family, code]);
  });

  // `constructor` is inherited by plain objects, so this case fails if the lookup accepts more
  // than a map's own keys.
  test.each(['no-such-glyph', 'constructor', '', null])('the name %j from data draws a question mark', (name) => {
    expect(drawn(<Icon name={name as GlyphName} />)).toEqual(['icons-regular', general('circle-question')]);
  });

  test('a glyph answers a press on itself', () => {
    const onPress = vi.fn();
    render(<Icon name="pencil" label="Edit" onPress={onPress} />);
    fireEvent.click(screen.getByRole('button', { name: 'Edit' }));
    expect(onPress).toHaveBeenCalledOnce();
  });
});
