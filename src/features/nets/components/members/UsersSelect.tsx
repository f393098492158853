/*
 * Lets the user pick persons from the list fetched for invitations, narrowed by organization and
 * by internal or external kind. The parent holds the `Chooser`, which carries visibility and
 * loading, and passes it in. The store's list is reduced in two steps: `offered` leaves out
 * persons who may not be picked, and `shown` applies the two filters. Checks are kept by id apart
 * from both, so changing a filter does not clear them.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { renderFormElement } from '@/components/ui/form/renderFormElement';
import { type Load, useLoad } from '@/components/ui/screen/useLoad';
import { findBy } from '@/components/ui/select/useSearch';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { CheckListModal } from '@/containers/CheckListModal';
import { describePerson, PERSON_ROW_HEIGHT } from '@/containers/picker/PersonRow';
import { idOf } from '@/containers/picker/useCheckedPeople';
import type { PersonEnvironment, PersonRecord } from '@/core/records';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { findUsers } from '@/core/utils/UserUtils';
import { getUserToInvite } from '@/features/people/actions/users';
import { t } from '@/i18n';

const NONE: ReadonlySet<number> = new Set();

/**
 * `keeps` is the test that a person must pass to be shown. A person without an `interno` value
 * counts as external.
 */
const KINDS = [
  { id: 'all', text: 'MSG_internos_y_externos', keeps: () => true },
  { id: 'internos', text: 'MSG_internos', keeps: ({ interno }: PersonRecord) => !!interno },
  { id: 'externos', text: 'MSG_externos', keeps: ({ interno }: PersonRecord) => !interno },
] as const;

export type Chooser = { visible: boolean; load: Load; open: () => void; close: () => void };

/** The persons to invite are asked for once in a screen's life, when its chooser first opens. */
export function useUsersChooser(): Chooser {
  // Undefined means never opened, which differs from false, closed again. The load below depends
  // on that difference: after the first opening its action stays the same, whether the chooser is
  // shown or not.
  const [visible, setVisible] = useState<boolean>();
  const load = useLoad(visible === undefined ? undefined : getUserToInvite);
  return { visible: !!visible, load, open: () => setVisible(true), close: () => setVisible(false) };
}

type Props = {
  chooser: Chooser;
  /** Not offered; nor is the signed-in person. */
  listed: readonly PersonRecord[];
  /** By ascending id. */
  onSelectItems: (persons: PersonRecord[]) => void;
};

/** Chooses persons to invite or suggest. Closed without confirming, it keeps its checks and filters. */
export function UsersSelect({ chooser, listed, onSelectItems }: Props) {
  const me = useMe();
  const data = useAppSelector(({ users }) => users.usersToInvite);
  // Starts with the user's own organization. This is only the initial value, so a later change of
  // `me` does not move the filter.
  const [organization, setOrganization] = useState(me?.entorno);
  const [kind, setKind] = useState<(typeof KINDS)[number]>(KINDS[0]);
  const [checked, setChecked] = useState(NONE);
  const [choosesOrganization, setChoosesOrganization] = useState(false);

  // Undefined while the chooser is closed or the data is not in, so the list is not filtered for a
  // hidden dialog.
  const offered = useMemo(() => {
    if (!data || !chooser.visible) return undefined;
    // A set of ids keeps the test for each person cheap, however many are listed.
    const leftOut = new Set([me ?? {}, ...listed].map(idOf));
    return data.filter((person) => !leftOut.has(idOf(person)));
  }, [data, listed, me, chooser.visible]);
  const shown = useMemo(
    () => offered?.filter((person) => kind.keeps(person) && sameId(person.entorno?.idEntorno, organization?.idEntorno)),
    [offered, kind, organization],
  );

  async function chooseKind() {
    // Each option carries its `KINDS` entry along, so the result gives the filter itself and needs
    // no lookup by id.
    const chosen = await chooseOption(KINDS.map((entry) => ({ id: entry.id, name: t(entry.text), entry })));
    // Without a choice, the present kind stays.
    if (chosen) setKind(chosen.entry);
  }

  // Filters `offered` and not `shown`, so persons checked under another filter are included. With
  // ids 4 and 9 checked and only 9 visible, both are handed over. `checked` keeps its value from
  // this render although the state has just been cleared.
  function confirm() {
    chooser.close();
    setChecked(NONE);
    onSelectItems(sortByKeys(offered?.filter((person) => checked.has(idOf(person))) ?? [], idOf));
  }

  const select = { type: 'select', canEdit: true, horizontal: true } as const;
  return (
    <>
      <CheckListModal
        visible={chooser.visible}
        title={t('MVL_seleccionar_usuarios')}
        items={shown}
        load={chooser.load}
        idOf={idOf}
        find={findUsers}
        describe={describePerson}
        rowHeight={PERSON_ROW_HEIGHT}
        checked={checked}
        onChange={setChecked}
        onConfirm={confirm}
        onClose={chooser.close}
        above={
          <View style={{ paddingHorizontal: 6, marginBottom: -12 }}>
            {renderFormElement({
              ...select,
              name: 'organization',
              label: t('MSG_entornos'),
              value: organization?.nombre,
              action: () => setChoosesOrganization(true),
            })}
            {renderFormElement({
              ...select,
              name: 'userType',
              label: t('MSG_tipo_de_usuario'),
              value: t(kind.text),
              action: chooseKind,
            })}
          </View>
        }
      />
      {choosesOrganization && (
        <OrganizationsSelect
          selected={organization}
          load={chooser.load}
          onSelectItem={setOrganization}
          onClose={() => setChoosesOrganization(false)}
        />
      )}
    </>
  );
}

/**
 * Without an organization this gives NaN. A `Set` does find NaN, but no organization with a
 * numeric id matches it, so nothing appears checked.
 */
const organizationId = (organization?: PersonEnvironment) => Number(organization?.idEntorno);
const findOrganizations = findBy(({ nombre }: PersonEnvironment) => nombre);

/**
 * Mounted only while it is open, so its check starts from the current filter at each opening and
 * an unconfirmed change is dropped on closing.
 */
function OrganizationsSelect(props: {
  selected?: PersonEnvironment;
  load: Load;
  onSelectItem: (organization: PersonEnvironment) => void;
  onClose: () => void;
}) {
  // Held back until the persons are in the store, so that organizations are not offered before
  // there is anyone to filter.
  const organizations = useAppSelector(({ users }) => users.usersToInvite && users.organizationsToUsersToInvite);
  const [checked, setChecked] = useState<ReadonlySet<number>>(new Set([organizationId(props.selected)]));
  return (
    <CheckListModal
      single
      title={t('MSG_entornos')}
      items={organizations}
      load={props.load}
      idOf={organizationId}
      find={findOrganizations}
      describe={({ nombre = '' }) => ({ title: nombre })}
      checked={checked}
      onChange={setChecked}
      onConfirm={() => {
        const chosen = organizations?.find((organization) => checked.has(organizationId(organization)));
        // If no organization matches the check, the filter keeps its value and the dialog still
        // closes.
        if (chosen) props.onSelectItem(chosen);
        props.onClose();
      }}
      onClose={props.onClose}
    />
  );
}
