/*
 * Lists the actions, filters, sort orders and tags for the nets screen. The current choice comes
 * in through filters, and each tap sends a partial update to change, so nothing about the
 * selection is stored here. The two tables below drive the flag and order rows, while the type row
 * opens an option sheet and the tag rows come from useTags.
 */
import { ScrollView } from 'react-native';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { tagType } from '@/features/tags/TagsUtils';
import { useTags } from '@/features/tags/useTags';
import { t } from '@/i18n';
import { typesNets } from '../../NetUtils';
import type { NetFilters } from './filterNets';

/**
 * The first entry of each pair is both the row id and the key of a boolean in NetFilters. Thanks
 * to as const the keys stay literal, so filters[id] is checked by the compiler and a new flag
 * needs a field there too.
 */
const FLAGS = [
  ['favorites', 'MSG_favoritas'],
  ['withNotifications', 'MSG_con_notificaciones'],
  ['hidden', 'MVL_incluir_ocultas'],
] as const;

/**
 * The first entry is the value written to classify. These rows exclude one another, unlike the
 * flags, which toggle independently.
 */
const ORDERS = [
  ['magic', 'MVL_magia'],
  ['notifications', 'MSG_notificaciones'],
  ['name', 'MSG_nombre'],
] as const;

export function NetsSidebar({ filters, change }: { filters: NetFilters; change: (to: Partial<NetFilters>) => void }) {
  const { tags } = useTags(tagType.nets);

  async function chooseType() {
    const chosen = await chooseOption([{ id: 0, name: t('MSG_todos') }, ...typesNets]);
    // Id 0 stands for all types and is stored as undefined, which is how the filter expresses no
    // type. The option object itself is truthy, so choosing 0 still gets past the test, and only a
    // dismissed sheet changes nothing.
    if (chosen) change({ typeNet: chosen.id || undefined });
  }

  // A tag with zero occurrences is left out, but one without a count stays. Text alone doesn't
  // identify a tag: a personal and a shared "x" get the keys false:x and true:x, and selection
  // compares both parts. Tapping a selected tag selects it again; the row for all tags is what
  // clears it.
  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_acciones')} />
      <SidebarItem
        id="new-net"
        name={t('MSG_crear_nueva_red')}
        hasCheck={false}
        icon={{ name: 'plus-square', color: AppColors.primary }}
        action={() => push('newNet')}
      />
      <SidebarItemHeader text={t('MSG_mostrar')} />
      {FLAGS.map(([id, text]) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(text)}
          selected={filters[id]}
          action={() => change({ [id]: !filters[id] })}
        />
      ))}
      <SidebarItemHeader
        text={t('MSG_tipo_de_red')}
        iconName="exchange"
        iconColor={AppColors.primary}
        action={chooseType}
      />
      <SidebarItem
        id="type-net"
        name={typesNets.find(({ id }) => id === filters.typeNet)?.name ?? t('MSG_todos')}
        selected
        action={chooseType}
      />
      <SidebarItemHeader text={t('MVL_ordenar')} />
      {ORDERS.map(([id, text]) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(text)}
          selected={filters.classify === id}
          action={() => change({ classify: id })}
        />
      ))}
      {tags.length > 0 && (
        <>
          <SidebarItemHeader text={t('MSG_etiquetas')} />
          <SidebarItem
            id="tag-all"
            name={t('MSG_todas')}
            selected={!filters.tag}
            action={() => change({ tag: undefined })}
          />
        </>
      )}
      {tags
        .filter(({ numOcurrencias }) => numOcurrencias !== 0)
        .map(({ tag, numOcurrencias, compartido }) => (
          <SidebarItem
            key={`${!!compartido}:${tag}`}
            id={tag}
            name={tag}
            isSharedTag={!!compartido}
            colorTag={AppColors.darkGray}
            notifications={numOcurrencias}
            selected={filters.tag?.tag === tag && filters.tag.compartido === !!compartido}
            action={() => change({ tag: { tag, compartido: !!compartido } })}
          />
        ))}
    </ScrollView>
  );
}
