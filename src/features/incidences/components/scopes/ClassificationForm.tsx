/*
 * Edits the ordered list of classification names for a scope: names are typed and added at the
 * top, removed, or dragged into another order. Both the list and the unfinished text belong to the
 * parent, and each edit hands it a whole new array. Only the error message is local.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { DragList } from '@/components/ui/gestures/DragList';
import { Icon } from '@/components/ui/icons/Icon';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import { classificationName, repeatedError } from '../../scopeEditing';

/**
 * The draft is a prop, so it can outlive this form and the parent can see text that has not been
 * added yet.
 */
type Props = { names: string[]; onChange: (names: string[]) => void; typed: string; onType: (text: string) => void };

export function ClassificationForm({ names, onChange, typed, onType }: Props) {
  const [error, setError] = useState<string | false>(false);
  const label = t('MSG_clasificacion__INCIDENCIAS');

  // Any edit drops the old error, which was about the previous text.
  function type(text: string) {
    setError(false);
    onType(text);
  }

  // The name is derived from the draft first and then checked against the existing ones. If it is
  // empty or repeated the list stays as it is, the draft is kept for correction, and the field
  // shows whatever repeatedError returned, if anything.
  function add() {
    const name = classificationName(typed);
    const repeated = repeatedError(name, names, typed);
    if (!name || repeated) return setError(repeated);
    // Builds a new array with the name in front: adding "A" to ["B"] yields ["A", "B"].
    onChange([name, ...names]);
    // Goes through type so that the draft and any earlier error are cleared together.
    type('');
  }

  // Removal filters by the name itself and would drop each equal entry; the drag list also uses
  // the name as its key. Both depend on names being unique, which add checks through
  // repeatedError.
  const row = (name: string) => (
    <View style={styles.row}>
      <Icon name="circle" solid size={10} color={AppColors.primary} />
      <View style={styles.grows}>
        <ListItemTitle numberOfLines={1}>{name}</ListItemTitle>
      </View>
      <RemoveButton of={name} onPress={() => onChange(names.filter((own) => own !== name))} />
      <Icon name="grip" size={20} color={AppColors.darkGray} />
    </View>
  );

  return (
    <View style={[pageColumn, styles.grows]}>
      <InfoTextBox message={t('MVL_anade_clasificacion_para_las_incidencias')} />
      <View style={styles.adding}>
        <View style={styles.grows}>
          <InputForm
            id="classification"
            label={requiredLabel(label)}
            placeholder={label}
            value={typed}
            errorMessage={error}
            onChangeText={(_, text) => type(text)}
            onSubmitEditing={add}
          />
        </View>
        <Button title={t('MSG_anadir')} onPress={add} />
      </View>
      <DragList data={names} keyOf={String} renderItem={row} onReorder={({ data }) => onChange(data)} />
    </View>
  );
}

const styles = StyleSheet.create({
  grows: { flex: 1 },
  adding: { flexDirection: 'row', alignItems: 'center', paddingRight: 10 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
    backgroundColor: AppColors.white,
  },
});
