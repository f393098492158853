/*
 * Draws a person, or an action listed among the persons, as a touchable row, and prepares the same
 * texts for other lists. `personDetails` builds the lines under the name; `PersonRow` uses them
 * directly, while `describePerson` packs them with a picture and a title in the shape that
 * `CheckRow` takes. The reserved id decides between the two kinds of row.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Icon } from '@/components/ui/icons/Icon';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { DetailLines, ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName, getUserPersonalStatus } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { pickerStyles } from './PickerList';

/**
 * A list of these rows must be given this same height.
 */
export const PERSON_ROW_HEIGHT = 75;
const ACTION_ROW_ID = -1;

/** A person, or with the id -1 an action that the screen offers among them, with a `nombre` and an `icon`. */
export type ListedPerson = PersonRecord & { nombreEntorno?: string; icon?: IconDescriptor };

type Props = {
  person: ListedPerson;
  /** Left out where only one can be chosen. */
  checked?: boolean;
  /**
   * Gets the person back, so that one function can serve all rows and `memo` can skip those whose
   * properties did not change.
   */
  onPress: (person: ListedPerson) => void;
};

/** The lines under a person's name. */
export function personDetails({ email, nombreEntorno, entorno, interno }: ListedPerson) {
  // `||` passes over an empty name as well as a missing one. With no name at all only the part in
  // brackets is left, and `trim` below removes the space before it.
  const organisation = `${nombreEntorno || entorno?.nombre || ''} (${t(interno ? 'MSG_interno' : 'MSG_externo')})`;
  // The filter drops an empty e-mail, so that it leaves no blank line; the organisation line
  // always has at least its brackets.
  return [getTextWithoutHTML(email), organisation.trim()].filter(Boolean);
}

/** A person as a row of a check list, `PERSON_ROW_HEIGHT` high. */
export const describePerson = (person: ListedPerson) => ({
  picture: <PersonPicture size={38} person={person} />,
  title: bestUserName(person),
  lines: personDetails(person),
});

export const PersonRow = memo(({ person, checked, onPress }: Props) => {
  const isAction = person.idPersona === ACTION_ROW_ID;
  const name = bestUserName(person);
  // An action has no organisation, yet `personDetails` would still return a line for it.
  const details = isAction ? [] : personDetails(person);
  return (
    <Touchable
      role={checked === undefined ? 'button' : 'checkbox'}
      aria-checked={checked}
      label={[name, ...details].join(', ')}
      onPress={() => onPress(person)}
      style={[pickerStyles.row, styles.row]}
    >
      {isAction ? (
        <View style={styles.action}>
          <Icon reader="peoplePicker" icon={person.icon} color={AppColors.black} />
        </View>
      ) : (
        <PersonPicture size={34} person={person} currentUserStatus={getUserPersonalStatus(person)} />
      )}
      <View style={pickerStyles.texts}>
        <ListItemTitle numberOfLines={1}>{name}</ListItemTitle>
        <DetailLines lines={details} />
      </View>
      {checked && <Icon name="check-circle" size={24} color={AppColors.highlight} />}
    </Touchable>
  );
});

const styles = StyleSheet.create({ row: { height: PERSON_ROW_HEIGHT }, action: { width: 38, alignItems: 'center' } });
