/*
 * Builds the sidebar as one flat list in which texts are section titles and objects are rows.
 * Without a net it lists the general categories, flags and tags; with one, the net's actions and
 * its groups. Counts come from the notifications in the store, except those of the tags, which
 * bring their own. A pressed row hands its id to `onSelect`, and the selected category comes back
 * as a prop, so no selection is kept here.
 */
import { List } from '@/components/ui/screen/List';
import { SidebarItem, type SidebarRow } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { sentenceCase } from '@/core/utils/text/letters';
import { groupColor } from '@/features/nets/GroupUtils';
import { useGroups } from '@/features/nets/hooks';
import { canOpenClientEmail, esRedMailings } from '@/features/nets/NetUtils';
import type { NetRecord } from '@/features/nets/records';
import type { NotificationCountersRecord } from '@/features/notifications/records';
import { tagType } from '@/features/tags/TagsUtils';
import { useTags } from '@/features/tags/useTags';
import { t } from '@/i18n';
import { FLAG_COLORS } from '../cards/Header';
import { FLAG_OF, groupCategory, HISTORY, TAG_PREFIX, UNREAD } from './categories';

/**
 * The action is left out because it is the same for all rows and is added on rendering.
 * `hasOptions` decides whether the row gets the options callback.
 */
type Row = Omit<SidebarRow, 'action'> & { hasOptions?: boolean };
/** A text is the title of a section. */
type Line = Row | string | false;

type Props = {
  net?: NetRecord;
  optionSelected: string;
  hasAddedFilters: boolean;
  /**
   * Receives a category or one of the action ids "filtrar", "infoNet" and "emailClient".
   */
  onSelect: (key: string) => void;
  openOptions: (row: { id: string; muted?: boolean }) => void;
};

/**
 * Here `selected` means that filters are in force, not that the row is the current category. It
 * wins because the row is spread after the general `selected` when rendered.
 */
const filterLines = (filtered: boolean): Line[] => [
  t('MSG_filtrar'),
  {
    id: 'filtrar',
    name: t('MSG_anadir_filtro__TAREAS'),
    hasCheck: false,
    selected: filtered,
    icon: { type: 'FontAwesome6Pro', name: 'filter', color: filtered ? AppColors.primary : AppColors.secondary },
  },
];

/**
 * The ids must be keys of `FLAG_OF`, which gives the number used for both the colour and the
 * count.
 */
const FLAGS = [
  ['bandera_siguiendo', 'MSG_siguiendo'],
  ['bandera_urgente', 'MSG_urgente'],
  ['bandera_muy-urgente', 'MSG_muy_urgente'],
] as const;

/**
 * Counts by flag are indexed by flag number, 4 being the one `FLAG_OF` gives to "difundidos".
 * While the counters are missing, these rows simply have no count.
 */
function generalLines(unread: number, byFlag: NotificationCountersRecord['numNotificacionesPorBandera']): Line[] {
  return [
    t('MSG_categorias'),
    { id: UNREAD, name: t('MSG_sin_leer'), notifications: unread },
    { id: HISTORY, name: t('MSG_historial') },
    { id: 'difundidos', name: t('MSG_difundidos'), notifications: byFlag?.[4] },
    { id: 'menciones', name: sentenceCase(t('MSG_menciones')) },
    { id: 'testigos-tomados', name: t('MSG_testigos_tomados_por_mi') },
    t('MSG_banderas'),
    ...FLAGS.map(([id, name]) => {
      // "bandera_urgente" gives 2, so it takes the third colour and `byFlag[2]`. The 0 is there
      // for the type, as lookups in `FLAG_OF` may be undefined.
      const flag = FLAG_OF[id] ?? 0;
      return { id, name: t(name), colorFlag: FLAG_COLORS[flag], notifications: byFlag?.[flag] };
    }),
  ];
}

/** The categories of the general timeline, or the actions and groups of a net's. */
export function SidebarContent({ net, optionSelected, hasAddedFilters, onSelect, openOptions }: Props) {
  const counters = useAppSelector(({ notifications }) => notifications.notifications);
  const totals = useAppSelector(({ notifications }) => notifications.numNotificationsByNotifications);
  const { groups } = useGroups(net);
  // Tags with no occurrences are left out, and the title of their section goes too when none
  // remain.
  const tags = useTags(tagType.activities).tags.filter(({ numOcurrencias }) => numOcurrencias);

  function netLines({ idRed }: NetRecord): Line[] {
    const mailing = esRedMailings(net);
    const unread = counters?.numNotificacionesPorRed?.[idRed];
    // A net shows its unread row only when there is something unread, unlike the general timeline.
    // Counts of groups are keyed by net and group together, so group 5 of net 20 is read from
    // "20:5".
    const views = [
      ...(unread ? [{ id: UNREAD, name: t('MSG_sin_leer'), notifications: unread }] : []),
      { id: HISTORY, name: t(mailing ? 'MSG_todas' : 'MSG_todos') },
      ...(groups ?? []).map((group) => ({
        id: groupCategory(group),
        name: group.nombre ?? '',
        notifications: counters?.numNotificacionesPorRedGrupo?.[`${idRed}:${group.idGrupo}`],
        muted: !group.notificaciones,
        color: groupColor(group),
      })),
    ];
    // The email row turns into `false` when the net doesn't allow it and is dropped before
    // rendering. Only the views get options; the actions and the filter row don't.
    return [
      t('MSG_acciones'),
      { id: 'infoNet', name: t('MSG_informacion_de_la_red'), iconName: 'circle-info', hasCheck: false },
      canOpenClientEmail(net) && {
        id: 'emailClient',
        name: t('MSG_abrir_cliente_de_correo'),
        iconName: 'at',
        hasCheck: false,
      },
      ...filterLines(hasAddedFilters),
      t(mailing ? 'MSG_campanas' : 'MSG_grupos'),
      ...views.map((view) => ({ ...view, hasOptions: true })),
    ];
  }

  // The prefix marks the id as a tag for `categoryQuery`, which cuts it off again to get the tag.
  const tagLines = tags.map(({ tag, numOcurrencias }) => ({
    id: TAG_PREFIX + tag,
    name: tag,
    colorTag: AppColors.darkGray,
    notifications: numOcurrencias,
  }));
  const lines: Line[] = net
    ? netLines(net)
    : [
        ...filterLines(hasAddedFilters),
        ...generalLines(totals?.activities ?? 0, counters?.numNotificacionesPorBandera),
        tags.length > 0 && t('MSG_etiquetas'),
        ...tagLines,
      ];

  // Titles have their own key prefix, so a title can't clash with a row whose id is the same text.
  return (
    <List
      data={lines.filter((line) => line !== false)}
      keyExtractor={(line) => (typeof line === 'string' ? `title/${line}` : line.id)}
      initialNumToRender={20}
      renderItem={({ item }) =>
        typeof item === 'string' ? (
          <SidebarItemHeader text={item} />
        ) : (
          <SidebarItem
            selected={item.id === optionSelected}
            {...item}
            action={onSelect}
            openOptionsSelector={item.hasOptions ? openOptions : undefined}
          />
        )
      }
    />
  );
}
