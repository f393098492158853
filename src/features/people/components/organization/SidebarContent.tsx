/*
 * Builds the sidebar of the organisation screen: the categories, and below them what belongs to
 * the chosen one. Persons brings the relationship filters and the current organisation, the chart
 * category brings the list of charts, and teams adds nothing. The component keeps no state: it
 * reads the selection from the choices and changes it through their methods, wrapped in the select
 * callback.
 */
import { ScrollView } from 'react-native';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { useAppSelector } from '@/core/store/hooks';
import { type TextKey, t } from '@/i18n';
import type { Relationship } from './groupUsers';
import type { Category, Choices } from './useChoices';

/**
 * The order here is the order on screen. Text keys are stored instead of texts, so that
 * translation happens while rendering and not when the module loads.
 */
const CATEGORIES: [Category, TextKey][] = [
  ['organigrama', 'MSG_organigrama'],
  ['persons', 'MSG_personas'],
  ['myTeams', 'MSG_mis_equipos'],
];

/**
 * The last filter is offered to managers only; the others are offered to everybody.
 */
const FILTERS: [Relationship, TextKey][] = [
  ['all', 'MSG_todos'],
  ['members', 'MSG_usuarios_miembros_organizacion'],
  ['noMembers', 'MSG_usuarios_nomiembros_organizacion'],
  ['managers', 'MSG_gestores_entorno'],
];

interface Props {
  choices: Choices;
  /** Closes the sidebar, and then makes the change. */
  select: (change: () => void) => void;
  /**
   * Called directly and not through select, because opening the chooser changes no choice by
   * itself. Both the exchange action in the header and the organisation's row lead to it.
   */
  openChooser: () => void;
}

export function SidebarContent({ choices, select, openChooser }: Props) {
  const isManager = useAppSelector(({ user }) => !!user.user?.gestor);
  // May be missing while the charts are not loaded; the section then shows its header alone.
  const charts = useAppSelector(({ organizationChart }) => organizationChart.organigramas);
  const { category, filter, organization, chart } = choices;
  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_categorias')} />
      {CATEGORIES.map(([id, text]) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(text)}
          selected={id === category}
          action={() => select(() => choices.chooseCategory(id))}
        />
      ))}
      {category === 'persons' && (
        <>
          <SidebarItemHeader text={t('MSG_tipo_de_relacion')} />
          {FILTERS.filter(([id]) => id !== 'managers' || isManager).map(([id, text]) => (
            <SidebarItem
              key={id}
              id={id}
              name={t(text)}
              selected={id === filter}
              action={() => select(() => choices.chooseFilter(id))}
            />
          ))}
          <SidebarItemHeader
            text={t('MSG_organizacion')}
            iconName="exchange"
            actionLabel={t('MVL_cambiar_de_organizacion')}
            action={openChooser}
          />
          <SidebarItem
            id={String(organization?.idEntorno)}
            name={organization?.nombre ?? ''}
            selected
            action={openChooser}
          />
        </>
      )}
      {category === 'organigrama' && <SidebarItemHeader text={t('MSG_organigramas')} />}
      {category === 'organigrama' &&
        charts?.map((entry) => (
          <SidebarItem
            key={entry.idOrganigrama}
            id={entry.idOrganigrama}
            name={entry.nombre}
            color={entry.color}
            selected={entry.idOrganigrama === chart?.idOrganigrama}
            action={() => select(() => choices.chooseChart(entry))}
          />
        ))}
    </ScrollView>
  );
}
