/*
 * Draws one recent item and carries out what can be done with it. A press opens it, and a menu
 * offers copying its link, colouring it or removing it. What the row shows comes from
 * getDataElements and is laid out by ActionItem. Opening, colouring and removing all go through a
 * single submit, whose busy flag the row displays.
 */
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { checklistPalette } from '@/components/ui/ColorUtils';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { deleteRecentContent, setColorItemFastList } from '@/features/recent/actions';
import type { RecentItemRecord } from '@/features/recent/records';
import { t } from '@/i18n';
import { ActionItem } from './ActionItem';
import { openRecent } from './actions';
import { getDataElements } from './getDataElements';

type Props = { item: RecentItemRecord; inFastList?: boolean; sorting?: boolean; isFirst: boolean; isLast: boolean };

/**
 * Missing and empty permissions count alike as no options. The same test decides whether a row has
 * a menu and whether the fast list lets it be dragged.
 */
export const hasOptions = ({ permisos }: RecentItemRecord) => Object.keys(permisos ?? {}).length > 0;

/**
 * White stands for no colour: its option has a name and an undefined color. It is still an object,
 * so chooseColor can tell "remove the colour" from a menu closed without a choice, which sends
 * nothing.
 */
const colorOptions = () =>
  Object.entries(checklistPalette).map(([name, color]) =>
    name === 'white'
      ? { id: `color-${name}`, name: t('MVL_sin_color'), color: undefined }
      : { id: `color-${name}`, color },
  );

/** A row of the recent content or of the fast list. */
export const RecentRow = memo(function RecentRow({ item, inFastList, sorting, isFirst, isLast }: Props) {
  // The result is not read. The date text is worded relative to today, and memo would otherwise
  // keep yesterday's wording on a row whose props have not changed.
  useToday();
  const { busy, submit } = useSubmit();
  const { idReciente, idEntidad, permisos, urlShort } = item;

  const copyLink = () => copyText(urlShort, t('MSG_enlace_copiado_en_el_portapapeles'));
  async function chooseColor() {
    const chosen = await chooseOption(colorOptions());
    if (chosen) await submit(setColorItemFastList({ idReciente, color: chosen.color }));
  }
  // Entries whose condition fails are passed as false or undefined. A brimelLink in the fast list
  // with puedeOlvidar gets all three, while an activity among the recent items gets at most the
  // last one, under its other label.
  const openOptions = () =>
    offer([
      idEntidad === typeEntities.brimelLink && option('copyLink', t('MSG_copiar'), 'copy', copyLink),
      inFastList && option('color', t('MSG_colorear'), 'paintbrush-fine', chooseColor),
      permisos?.puedeOlvidar &&
        option('delete', t(inFastList ? 'MSG_eliminar' : 'MSG_olvidar_reciente'), 'trash-can', () =>
          submit(deleteRecentContent({ idReciente })),
        ),
    ]);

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
