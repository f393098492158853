import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { checklistPalette } from '@/components/ui/ColorUtils';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { SheetOption } from '@/components/ui/sheet/SheetOption';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';
import { deleteRecentContent, setColorItemFastList } from '../recent/actions';
import type { RecentItemRecord } from '../recent/records';
import { ActionItem } from './ActionItem';
import { openRecent } from './actions';
import { getDataElements } from './getDataElements';

type Props = { item: RecentItemRecord; inFastList?: boolean; sorting?: boolean; isFirst: boolean; isLast: boolean };

export const hasOptions = ({ permisos }: RecentItemRecord) => Object.keys(permisos ?? {}).length > 0;

const option = (offered: unknown, id: string, key: TextKey, name: GlyphName, color?: string): SheetOption[] =>
  offered ? [{ id, name: t(key), icon: { type: 'FontAwesome6Pro', name, color } }] : [];

const getItemsOptions = ({ idEntidad, permisos }: RecentItemRecord, inFastList?: boolean) => [
  ...option(idEntidad === typeEntities.brimelLink, 'copyLink', 'MSG_copiar', 'copy'),
  ...option(inFastList, 'color', 'MSG_colorear', 'paintbrush-fine'),
  ...option(
    permisos?.puedeOlvidar,
    'delete',
    inFastList ? 'MSG_eliminar' : 'MSG_olvidar_reciente',
    'trash-can',
    AppColors.error,
  ),
];

const colorOptions = () =>
  Object.entries(checklistPalette).map(([name, color]) =>
    name === 'white'
      ? { id: `color-${name}`, name: t('MVL_sin_color'), color: undefined }
      : { id: `color-${name}`, color },
  );

/** A row of the recent content or of the fast list. */
export const RecentRow = memo(function RecentRow({ item, inFastList, sorting, isFirst, isLast }: Props) {
  const { busy, submit } = useSubmit();
  const { idReciente } = item;

  async function openOptions() {
    const chosen = await chooseOption(getItemsOptions(item, inFastList));
    if (chosen?.id === 'copyLink') void copyText(item.urlShort, t('MSG_enlace_copiado_en_el_portapapeles'));
    if (chosen?.id === 'delete') void submit(deleteRecentContent({ idReciente }));
    const swatch = chosen?.id === 'color' && (await chooseOption(colorOptions()));
    if (swatch) void submit(setColorItemFastList({ idReciente, color: swatch.color }));
  }

  return (
    <ActionItem
      content={getDataElements(item)}
      color={item.color}
      isFirstElement={isFirst}
      isLastElement={isLast}
      busy={busy}
      onPress={() => submit(openRecent(item))}
      onPressOptions={hasOptions(item) ? openOptions : undefined}
      handle={
        sorting ? (
          <Icon name="grid" solid size={18} color={AppColors.closeIconColor} style={styles.handle} />
        ) : undefined
      }
    />
  );
});

const styles = StyleSheet.create({ handle: { marginHorizontal: 13 } });
