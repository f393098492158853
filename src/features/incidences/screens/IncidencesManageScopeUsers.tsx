/*
 * Edits who supervises one scope, in bulk. The people are loaded once, sorted, searched and shown
 * as rows, and a row can mark its person for a change of role. Marks live only in this screen
 * until saveMarks splits the marked people by their present role and sends one call to add and one
 * to remove. When only the first call succeeds, its marks are dropped and the list is loaded
 * again, so a second attempt sends just what is left.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { useSearch } from '@/components/ui/select/useSearch';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { PERSON_ROW_HEIGHT } from '@/containers/picker/PersonRow';
import { PickerList, pickerStyles } from '@/containers/picker/PickerList';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useMyId } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName, findUsers, getUserPersonalStatus } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { DONE, type Outcome, type ServerAction } from '@/service/callServer';
import { addSupervisorsScope, getUsersCanSuperviseScope, removeSupervisorsScope } from '../actions/scopes';
import { Line } from '../components/scopes/ScopeRow';
import type { ScopePersonRecord } from '../records';

const find = (persons: readonly ScopePersonRecord[], text: string) => findUsers(persons, text);

export function IncidencesManageScopeUsers({ navigation, route }: ScreenProps<'incidencesManageScopeUsers'>) {
  const { idAmbito, nombre } = route.params.scope;
  const me = useMyId();
  const load = useLoadOnce(getUsersCanSuperviseScope, { idAmbito });
  // The own person gets key 0, supervisors 1 and the others 2, with the name deciding between
  // equals. Marks play no part in it, so a row does not jump when it is marked.
  const persons = useMemo(
    () =>
      sortByKeys(
        load.data ?? [],
        ({ idPersona, supervisor }) => (idPersona === me ? 0 : supervisor ? 1 : 2),
        (person) => bestUserName(person),
      ),
    [load.data, me],
  );
  const { text, search, query, found } = useSearch(persons, find);
  // Those whose role is to change.
  const [marked, setMarked] = useState<ReadonlySet<number>>(new Set());
  const { busy, submit } = useSubmit();
  const allowLeaving = useLeaveGuard(marked.size > 0, mayDiscard);

  // Works from the previous set and not from the marked of this render, because saveMarks calls it
  // after an await, when that one may be stale.
  const mark = (ids: number[], on: boolean) =>
    setMarked((before) => new Set(on ? [...before, ...ids] : [...before].filter((id) => !ids.includes(id))));

  // Both rounds use the persons and marked of the render in which Save was pressed. With 5 and 9
  // marked, where only 9 is a supervisor, the first round adds 5 and the second removes 9.
  const saveMarks: ServerAction = async (dispatch) => {
    let outcome: Outcome = DONE;
    let someHeld = false;
    for (const [supervises, change] of [
      [false, addSupervisorsScope],
      [true, removeSupervisorsScope],
    ] as const) {
      const concerned = persons.filter((person) => marked.has(person.idPersona) && !!person.supervisor === supervises);
      // The comparison is numeric because a plain sort would put 10 before 9.
      const idsPersonas = concerned.map(({ idPersona }) => idPersona).sort((a, b) => a - b);
      // A failed first round skips the second, so outcome keeps the failure that is returned. With
      // nothing marked both rounds are skipped and DONE stands.
      if (idsPersonas.length === 0 || !outcome.ok) continue;
      outcome = await dispatch(change({ idAmbito, idsPersonas }));
      // Unmarked at once, so that trying again after a failure in the next round does not send
      // these people twice.
      if (outcome.ok) mark(idsPersonas, false);
      someHeld ||= outcome.ok;
    }
    // Here adding worked and removing failed. The added people still have their old role in
    // persons and no longer have a mark, so a fresh load is needed to show them as supervisors.
    if (someHeld && !outcome.ok) load.retry();
    return outcome;
  };

  // Lifts the leave guard before going back, as it was set up while there were still marks.
  function close() {
    allowLeaving();
    navigation.goBack();
  }

  if (!load.data)
    return <NotLoaded load={load} icon="user-headset" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  return (
    <>
      <InfoTextBox message={t('MVL_configurar_supervisores_de', { nombre })} style={{ marginBottom: 0 }} />
      <SearchQuelva searchText={text} handleSearch={search} />
      <PickerList
        items={found}
        query={query}
        rowHeight={PERSON_ROW_HEIGHT}
        keyExtractor={({ idPersona }) => String(idPersona)}
        renderItem={({ item }) => (
          <SupervisorRow
            person={item}
            marked={marked.has(item.idPersona)}
            onMark={(on) => mark([item.idPersona], on)}
          />
        )}
        ListFooterComponent={<ListFinalMark />}
      />
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={navigation.goBack}
        confirmBtnText={t('MSG_guardar')}
        confirmBtnAction={() => submit(saveMarks, close)}
        confirmBtnBusy={busy}
      />
    </>
  );
}

function SupervisorRow({
  person,
  marked,
  onMark,
}: {
  person: ScopePersonRecord;
  marked: boolean;
  onMark: (on: boolean) => void;
}) {
  const { supervisor, permisos } = person;
  const name = bestUserName(person);
  // The role after saving, as a mark inverts the present one. A marked supervisor gives true !==
  // true, so false; anyone else with a mark gives false !== true, so true.
  const willSupervise = !!supervisor !== marked;
  // A mark can always be taken back. Otherwise the permission asked for depends on whether the
  // person would leave the role or take it up, and missing permisos means no button.
  const mayChange = marked || (supervisor ? permisos?.puedeDejarSupervisor : permisos?.puedeSerSupervisor);
  const toggle = option(
    'role',
    t(willSupervise ? 'MSG_deshacer_supervisor' : 'MSG_hacer_supervisor'),
    'user-ninja',
    () => onMark(!marked),
  );
  return (
    <View style={[pickerStyles.row, { height: PERSON_ROW_HEIGHT, alignItems: 'center', paddingRight: 0 }]}>
      {person.idPersona === -1 ? (
        <Icon reader="peoplePicker" icon={person.icon} color={AppColors.black} />
      ) : (
        <PersonPicture size={34} person={person} currentUserStatus={getUserPersonalStatus(person)} />
      )}
      <View style={pickerStyles.texts}>
        <ListItemTitle numberOfLines={1}>{name}</ListItemTitle>
        <ListItemTitle subtitle numberOfLines={1}>
          {decodeEntities(person.email)}
        </ListItemTitle>
        {willSupervise && (
          <Line
            icon="user-ninja"
            text={t('MVL_es_supervisor')}
            color={marked ? AppColors.success : AppColors.primary}
          />
        )}
        {!willSupervise && marked && (
          <Line icon="user-ninja" text={t('MVL_ya_no_es_supervisor')} color={AppColors.error} />
        )}
      </View>
      {!!mayChange && <OptionsButton of={name} onPress={() => offer([toggle])} />}
    </View>
  );
}
