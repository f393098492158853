/*
 * Draws one follow-up of the discussion: its author, marks for internal messages and answers, the
 * rendered text, a line with number and age, and its files. It keeps no state; the list supplies
 * the numbers, and a press on the options hands the item and its number back to the list. Each
 * file gets its own line, which opens the file or, if it was deleted, only names it.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import type { DeletedFileRecord, TaskFileRecord, TaskFollowUpRecord } from '../../records';
import { filesOfFollowUp } from '../../TasksUtils';

type Props = {
  /**
   * The object is handed back as it is to openSelector, so it must be the record from the list and
   * not a copy cut down for display.
   */
  item: TaskFollowUpRecord;
  /**
   * Counted from one by the list and shown as #3, for instance. It goes back with the item, so
   * that the form can name the target by the same number.
   */
  position: number;
  /** The number of the follow-up that it answers. */
  responseTo?: number;
  /**
   * The deleted files of the whole task, not just of this follow-up; each file line looks up its
   * own entry by id.
   */
  deletedFiles?: readonly DeletedFileRecord[];
  /** Left out where no option is open to the person. */
  openSelector?: (item: TaskFollowUpRecord, position: number) => void;
};

/**
 * The memo compares props by identity, so an item is skipped while its record, numbers, deleted
 * files and callback stay the same. A callback created anew on each render of the list would undo
 * this.
 */
export const TaskDiscussionItem = memo(({ item, position, responseTo, deletedFiles, openSelector }: Props) => {
  // The internal look takes precedence over the automatic one: a follow-up that is both gets the
  // violet border, and one that is only automatic gets no background. A modification date adds the
  // edited mark after the age. Since numbers start at one, a plain truth test on responseTo is
  // enough to tell whether there is an answer to show.
  const { interno, automatico, nuevo, antiguedad = '', fechaModificacion } = item;
  return (
    <View style={styles.row}>
      <PersonPicture size={40} person={item.persona} />
      <View style={styles.body}>
        {!!(interno || responseTo) && (
          <View style={styles.line}>
            {!!interno && <Text style={[styles.small, styles.internalText]}>{t('MSG_mensaje_interno__TAREAS')}</Text>}
            {!!(interno && responseTo) && <View style={styles.bar} />}
            {!!responseTo && <Text style={[styles.small, styles.link]}>{`${t('MVL_responde_a')} #${responseTo}`}</Text>}
          </View>
        )}
        <View style={[styles.bubble, interno ? styles.internal : !automatico && styles.plain]}>
          <HTMLRender text={item.texto} />
        </View>
        <View style={styles.line}>
          <Text style={[styles.small, styles.bold]}>{`#${position}`}</Text>
          <View style={styles.bar} />
          {!!nuevo && <Text style={[styles.small, styles.red]}>{t('MSG_novedad__TAREAS')}</Text>}
          {!!nuevo && <View style={styles.bar} />}
          <Text numberOfLines={1} style={[styles.small, styles.rest]}>
            {fechaModificacion ? `${antiguedad} (${t('MSG_edicion')})` : antiguedad}
          </Text>
          {openSelector && (
            <Touchable
              compact
              label={`${t('MSG_opciones')}: #${position}`}
              onPress={() => openSelector(item, position)}
            >
              <Text style={[styles.small, styles.bold, styles.link]}>{t('MSG_opciones')}</Text>
            </Touchable>
          )}
        </View>
        {filesOfFollowUp(item).map((file) => (
          <FileLine
            key={file.idFichero}
            file={file}
            deleted={deletedFiles?.find(({ idFichero }) => sameId(idFichero, file.idFichero))}
          />
        ))}
      </View>
    </View>
  );
});

/**
 * A deleted file keeps its line, but with the press disabled, a struck icon and the error colour.
 * An existing one opens the carousel with a list that holds this file alone, so the other files of
 * the follow-up are not reached from there.
 */
function FileLine({ file, deleted }: { file: TaskFileRecord; deleted?: DeletedFileRecord }) {
  // For a deleted file the name comes from the deletion record, followed by the deleted mark in
  // brackets. A missing name becomes empty text, and the same string serves as the label for
  // screen readers.
  const name = deleted ? `${deleted.nombre ?? ''} (${t('MSG_fichero_eliminado__TAREAS')})` : (file.nombre ?? '');
  return (
    <Touchable
      compact
      label={name}
      plain={!!deleted}
      disabled={!!deleted}
      onPress={() => push('carouselFiles', { files: [file] })}
      style={styles.line}
    >
      <Icon name={deleted ? 'file-slash' : 'file'} size={20} color={deleted ? AppColors.error : AppColors.primary} />
      <Text numberOfLines={1} style={[styles.small, styles.rest, deleted && styles.red]}>
        {name}
      </Text>
    </Touchable>
  );
}

/**
 * The item and its file lines share these styles. In both, rest makes a text take the width left
 * in its row and shorten to one line, which keeps the options at the far end.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, padding: 12 },
  body: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  bar: { width: 1, height: 12, backgroundColor: AppColors.gray },
  bubble: { padding: 10, borderRadius: 8 },
  plain: { backgroundColor: AppColors.lightGray },
  internal: { borderWidth: 1, borderColor: '#baadfa', backgroundColor: '#f5f3ff' },
  small: { fontSize: 13, color: AppColors.secondary },
  internalText: { color: '#663399' },
  link: { color: AppColors.link },
  red: { color: AppColors.error },
  bold: { fontWeight: 'bold' },
  rest: { flex: 1 },
});
