/*
 * Draws a paperclip button with a translated label, greyed when disabled.
 */
import { GlyphiconsIcon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * Calls onPress without arguments, so a handler with optional parameters never receives the press
 * event by mistake.
 */
export function AttachButton({ onPress, disabled }: { onPress: () => void; disabled?: boolean }) {
  return (
    <Touchable
      label={t('MVL_adjuntar_archivos')}
      disabled={disabled}
      onPress={() => onPress()}
      style={{ alignItems: 'center' }}
    >
      <GlyphiconsIcon name="paperclip" size={26} color={disabled ? AppColors.darkGray : AppColors.primary} />
    </Touchable>
  );
}
