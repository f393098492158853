/*
 * Draws one note as a card whose title, hint and colours depend on its id. The text being typed
 * lives with the parent: the card shows it in place of the saved one and reports every change
 * through onType, saving nothing itself. An empty interval note starts as a single pressable line,
 * and pressing it reports an empty text, which comes back as typed and opens the card.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BareInput } from '@/components/ui/controls/BareInput';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { growsWithText } from '@/platform/growsWithText';
import { type ChronometerNoteRecord, MAIN_NOTE, RUNNING_NOTE } from '../records';
import { canEditNote } from '../TimesUtils';
import { plainMomentText } from '../timeTexts';

type Props = {
  note: ChronometerNoteRecord;
  /** What the person has made of it and is not saved yet. An empty interval note is collapsed until it has one. */
  typed?: string;
  /**
   * Takes the id of the note, so one function can serve all the cards. It should keep its identity
   * between renders, or the memo below skips nothing.
   */
  onType: (idNota: string, text: string) => void;
};

/**
 * The two fixed ids are tested first. Any other note is taken for one of a finished interval,
 * titled by its two moments, and is the only kind that gets collapses.
 */
function kindOf({ idNota, interval }: ChronometerNoteRecord) {
  if (idNota === MAIN_NOTE)
    return { label: t('MVL_nota_principal'), hint: t('MVL_escribe_aqui_tus_notas_globales'), style: styles.main };
  if (idNota === RUNNING_NOTE) {
    return { label: t('MVL_intervalo_activo'), hint: t('MVL_escribe_aqui_la_nota_del_proximo'), style: styles.running };
  }
  return {
    label: `${plainMomentText(interval?.startedAt)} - ${plainMomentText(interval?.stoppedAt)}`,
    hint: t('MVL_describe_aqui_lo_que_has_hecho'),
    style: styles.interval,
    collapses: true,
  };
}

export const NoteCard = memo(function NoteCard({ note, typed, onType }: Props) {
  const { idNota } = note;
  const { label, hint, style, collapses } = kindOf(note);
  // An empty typed text must win over the saved one, hence ?? and not ||. With 'abc' saved and ''
  // typed the field shows '', whereas || would bring 'abc' back as soon as the person cleared it.
  const text = typed ?? note.text ?? '';
  const editable = canEditNote(note);
  const icon = (
    <Icon name={idNota === MAIN_NOTE ? 'stopwatch' : 'list-timeline'} size={18} color={AppColors.secondary} />
  );

  // Being empty isn't enough to collapse: typed must also be undefined. A card just opened, or one
  // whose text was removed, has '' there and stays open for writing.
  if (collapses && !text && typed === undefined) {
    return (
      <Touchable
        label={label}
        aria-expanded={false}
        onPress={() => onType(idNota, '')}
        style={[styles.card, styles.header, styles.collapsed]}
      >
        {icon}
        <Text style={[styles.label, styles.small]}>{label}</Text>
        <Icon name="square-plus" size={22} color={AppColors.primary} />
      </Touchable>
    );
  }
  return (
    <View style={[styles.card, style]}>
      <View style={[styles.header, styles.openHeader]}>
        {icon}
        <Text style={styles.label}>{label}</Text>
      </View>
      <View style={styles.header}>
        <BareInput
          aria-label={label}
          placeholder={hint}
          multiline
          readOnly={!editable}
          value={text}
          onChangeText={(next) => onType(idNota, next)}
          style={[styles.input, growsWithText]}
        />
      </View>
      <View style={[styles.header, styles.footer]}>
        <Text style={styles.date}>{plainMomentText(note.updatedAt)}</Text>
        {editable && !!text && <RemoveButton compact of={label} onPress={() => onType(idNota, '')} />}
      </View>
    </View>
  );
});

/**
 * The main card's background ends in the alpha byte 80, 128 of 255, so it is the running card's
 * colour at about half strength.
 */
const styles = StyleSheet.create({
  card: { marginBottom: 10, paddingHorizontal: 12, borderWidth: 1, borderRadius: 10 },
  main: { backgroundColor: '#f6eeff80', borderColor: '#f6eeff' },
  running: { backgroundColor: '#f6eeff', borderColor: '#fafafa' },
  interval: { backgroundColor: '#fafafa', borderColor: '#f6eeff' },
  collapsed: { opacity: 0.7, borderColor: AppColors.sidebarHeaderSection, backgroundColor: AppColors.lightGray },
  header: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  openHeader: { paddingTop: 12 },
  label: { flex: 1, fontSize: 14, fontWeight: '500', color: AppColors.secondary },
  small: { fontSize: 13, fontWeight: 'normal' },
  input: { fontSize: 15 },
  footer: { minHeight: 22, marginBottom: 8 },
  date: { flex: 1, fontSize: 12, color: AppColors.textSecondary },
});
