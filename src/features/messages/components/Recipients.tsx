/*
 * Lets the person edit who a message goes to: each recipient is a chip that a tap removes, and the
 * space after the chips opens a selector. The component keeps no copy of the choice. Removing a
 * chip and picking in the selector both hand a whole new array to `onChange`, and the chips change
 * only when the parent passes it back as `chosen`. The people on offer come from the store, and
 * the load that reads them is handed to the selector.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Icon } from '@/components/ui/icons/Icon';
import { useLoad } from '@/components/ui/screen/useLoad';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { getUsersInNetGroupToMessage } from '@/features/people/actions/users';
import { t } from '@/i18n';

export function Recipients({
  chosen,
  onChange,
}: {
  chosen: PersonRecord[];
  /**
   * Receives the full list that replaces `chosen`, not the person added or removed.
   */
  onChange: (chosen: PersonRecord[]) => void;
}) {
  const offered = useAppSelector(({ users }) => users.usersToMessage);
  const load = useLoad(getUsersInNetGroupToMessage);
  // The selector is mounted only while this is true, so each opening starts afresh from the
  // present `chosen`.
  const [picking, setPicking] = useState(false);

  // With "handled", a tap on a chip works at once while the keyboard is up, instead of only
  // closing the keyboard.
  return (
    <ScrollView style={styles.field} contentContainerStyle={styles.chips} keyboardShouldPersistTaps="handled">
      {chosen.map((person) => {
        const name = bestUserName(person);
        // Removal compares objects, not ids: tapping B in [A, B, C] passes on [A, C]. The key
        // expects each `idPersona` once in the list.
        return (
          <Touchable
            key={person.idPersona}
            compact
            label={`${t('MSG_eliminar')}: ${name}`}
            onPress={() => onChange(chosen.filter((one) => one !== person))}
            style={styles.chip}
          >
            {!!person.urlImagen && <PersonPicture person={person} size={25} />}
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Icon name="times-circle" size={16} color={AppColors.closeIconColor} />
          </Touchable>
        );
      })}
      <Touchable label={t('MSG_destinatarios')} onPress={() => setPicking(true)} style={styles.rest}>
        <Text style={styles.placeholder}>{chosen.length === 0 && t('MSG_destinatarios')}</Text>
        <Icon name="plus" size={18} color={AppColors.primary} />
      </Touchable>
      {picking && (
        <UsersSelector
          modalVisible
          multiSelection
          title={t('MVL_seleccionar_usuarios')}
          data={offered}
          load={load}
          selectedUsers={chosen}
          onSelectItems={onChange}
          onCloseModal={() => setPicking(false)}
        />
      )}
    </ScrollView>
  );
}

/**
 * The field grows with its rows up to 140 and then scrolls. A row of chips takes 34 plus twice 3
 * of margin, so three rows with the padding need 128 and a fourth no longer fits. `rest` grows
 * over what is left of its row, which makes that empty space tappable too.
 */
const styles = StyleSheet.create({
  field: { flexGrow: 0, flexShrink: 0, maxHeight: 140, borderBottomWidth: 1, borderBottomColor: AppColors.gray },
  chips: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 6,
    paddingHorizontal: 20,
    paddingVertical: 4,
  },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    maxWidth: '100%',
    height: 34,
    marginVertical: 3,
    paddingLeft: 3,
    paddingRight: 8,
    borderRadius: 17,
    backgroundColor: AppColors.lightGray,
  },
  name: { flexShrink: 1, paddingLeft: 3, fontSize: 14, color: AppColors.textPrimary },
  rest: { flexGrow: 1, flexDirection: 'row', justifyContent: 'space-between' },
  placeholder: { fontSize: 16, color: AppColors.placeholder },
});
