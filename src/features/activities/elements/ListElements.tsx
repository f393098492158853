/*
 * Draws a list of persons, files or calls in one of two shapes. For files, `useShownFiles` first
 * turns the given options into the ones to show; `elementRows` then makes uniform rows of whatever
 * the type holds, and `draw` puts each into a `ListRow` with the accessory that `accessoryOf`
 * picks. Embedded, the rows are returned bare for the parent to scroll; otherwise they fill a
 * `List` of their own, with an empty state and, where `addElement` is given, a floating button.
 */
import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { GlyphiconsIcon, Icon } from '@/components/ui/icons/Icon';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { sameId } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import { useShownFiles } from '@/features/files/useShownFiles';
import { t } from '@/i18n';
import { type ElementRow, elementRows } from './elementRows';
import type { ElementsProps } from './elements';

/**
 * One array for all renders. A literal `[]` in the call would be a new reference each time the
 * component renders.
 */
const NO_FILES: readonly FileRecord[] = [];

/** The persons, files or calls of an activity, a message, a task or a form. */
export function ListElements(props: ElementsProps) {
  const { typeElement, addElement, embedded } = props;
  const holdsFiles = typeElement === 'files' || typeElement === 'filesForm';
  // A hook has to run on each render, so lists of persons or calls call it too, with nothing to
  // show.
  const { files } = useShownFiles((holdsFiles && props.options) || NO_FILES);
  const rows = useMemo(
    () => elementRows(holdsFiles ? { ...props, options: files } : props),
    [props, files, holdsFiles],
  );
  const draw = (row: ElementRow) => (
    <ListRow
      key={row.key}
      {...row.draw()}
      accessory={accessoryOf(row, props)}
      style={[styles.row, row.tinted && styles.tinted]}
    />
  );
  if (embedded) return rows.map(draw);

  const icon = typeElement === 'calls' ? 'phone' : typeElement.startsWith('files') ? 'paperclip' : 'users';
  return (
    <View style={AppStyles.container}>
      <List
        data={rows}
        keyExtractor={({ key }) => String(key)}
        renderItem={({ item }) => draw(item)}
        contentContainerStyle={styles.content}
        ListEmptyComponent={<EmptyState icon={icon} title={t('MSG_no_hay_elementos')} />}
        ListFooterComponent={ListFinalMark}
      />
      {addElement && (
        <FloatingActionButton label={t('MSG_anadir')} buttonColor={AppColors.buttonPink} onPress={addElement} />
      )}
    </View>
  );
}

export const ListElementsScreen = ({ route }: ScreenProps<'listElements'>) => <ListElements {...route.params} />;

function accessoryOf(
  { key, name }: ElementRow,
  { highlightElementId, deleteElement, typeElement, idPersonaEncargada }: ElementsProps,
) {
  // The order decides, since a row has room for one accessory: the crown replaces the delete
  // button, and the delete button replaces the mark of the person in charge.
  if (sameId(highlightElementId, key)) return <GlyphiconsIcon name="crown" size={24} color={AppColors.gestor} />;
  if (deleteElement) {
    return <RemoveButton of={name} onPress={() => deleteElement(key)} />;
  }
  if (typeElement !== 'usersTask' || !sameId(idPersonaEncargada, key)) return undefined;
  return (
    <View style={styles.mark}>
      <Icon name="hand-point-up" size={22} color={IN_CHARGE} />
      <Text style={styles.caption}>{t('MVL_se_encarga_de_la_tarea')}</Text>
    </View>
  );
}

const IN_CHARGE = '#607d8b';

const styles = StyleSheet.create({
  content: { flexGrow: 1, ...pageColumn, paddingBottom: 70 },
  row: { borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  tinted: { backgroundColor: AppColors.fileForm },
  mark: { alignItems: 'center' },
  caption: { maxWidth: 76, fontSize: 11, textAlign: 'center', color: IN_CHARGE },
});
