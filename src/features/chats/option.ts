import type { GlyphName } from '@/components/ui/icons/glyphs';
import { type TextKey, t } from '@/i18n';

/** An entry of the action sheet that carries what it does. */
export const option = (id: string, text: TextKey, name: GlyphName, run: () => unknown, color?: string) => ({
  id,
  name: t(text),
  icon: { type: 'FontAwesome6Pro', name, color } as const,
  run,
});
