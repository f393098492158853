import { useCallback } from 'react';
import { View } from 'react-native';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import type { Load } from '@/components/ui/screen/useLoad';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { findUsers } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { type ListedPerson, PERSON_ROW_HEIGHT, PersonRow } from './picker/PersonRow';
import { PickerFrame } from './picker/PickerFrame';
import { PickerList } from './picker/PickerList';
import { idOf, useCheckedPeople } from './picker/useCheckedPeople';

const NOBODY: readonly never[] = [];

type Props<Person> = {
  modalVisible: boolean;
  title: string;
  onCloseModal: () => void;
  data?: readonly Person[] | null;
  /** That of `data`. */
  load?: Load;
  /** At every tap. In single choice the picker stays until the screen hides it. */
  onSelectItem?: (choice: { data: Person }) => void;
  /**
   * The checked persons by ascending id; not called when there is none. `listed` is everybody who was offered, so
   * that the screen can keep those it had chosen from elsewhere.
   */
  onSelectItems?: (chosen: Person[], listed: readonly Person[]) => void;
  multiSelection?: boolean;
  selectedUsers?: readonly PersonRecord[];
};

export function UsersSelector<Person extends ListedPerson>(props: Props<Person>) {
  // The checks outlive an opening; the search does not.
  const checks = useCheckedPeople(props.selectedUsers);
  return props.modalVisible ? <OpenSelector {...props} {...checks} /> : null;
}

function OpenSelector<Person extends ListedPerson>({
  title,
  onCloseModal,
  data,
  load,
  onSelectItem,
  onSelectItems,
  multiSelection,
  checked,
  flip,
  restore,
}: Props<Person> & ReturnType<typeof useCheckedPeople>) {
  const listed: readonly Person[] = data ?? NOBODY;
  const { text, search, query, found } = useSearch(listed, findUsers);

  const press = useCallback(
    (person: ListedPerson) => {
      onSelectItem?.({ data: person as Person });
      if (multiSelection) flip(person);
    },
    [onSelectItem, multiSelection, flip],
  );
  const cancel = () => {
    restore();
    onCloseModal();
  };
  const confirm = () => {
    const byId = new Map(listed.map((person) => [idOf(person), person]));
    const chosen = [...checked].sort((a, b) => a - b).flatMap((id) => byId.get(id) ?? []);
    if (chosen.length) onSelectItems?.(chosen, listed);
    // The screen keeps its earlier choice, so the next opening must show that one.
    else restore();
    onCloseModal();
  };

  return (
    <PickerFrame title={title} onClose={cancel} searchText={text} onSearch={search}>
      {!data && load ? (
        <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      ) : (
        <PickerList
          items={found}
          query={query}
          rowHeight={PERSON_ROW_HEIGHT}
          keyExtractor={(person) => String(person.idPersona)}
          renderItem={({ item }) => (
            <PersonRow person={item} checked={multiSelection ? checked.has(idOf(item)) : undefined} onPress={press} />
          )}
          ListFooterComponent={multiSelection ? RoomForButton : undefined}
        />
      )}
      {multiSelection && data && (
        <FloatingActionButton
          label={t('MSG_aceptar')}
          buttonColor={AppColors.highlight}
          icon={{ name: 'arrow-right', color: AppColors.white, size: 25 }}
          onPress={confirm}
        />
      )}
    </PickerFrame>
  );
}

const RoomForButton = () => <View style={{ height: 96 }} />;
