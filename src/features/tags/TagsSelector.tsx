/*
 * Draws a sheet where tags are added by typing or from suggestions and removed by pressing a chip
 * twice. A change shows in the local list at once and goes to the owner's `onChange`; if that
 * tells it did not hold, the tag is put back as `confirmed` has it. Typed text passes from `type`
 * or the submit key through `endTags` and `addTyped` to `add`, which the suggestions call
 * directly. Closing hides the sheet first, and the owner hears of it once the sheet is hidden.
 */
import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { BareInput } from '@/components/ui/controls/BareInput';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { List } from '@/components/ui/screen/List';
import { findBy } from '@/components/ui/select/useSearch';
import { BottomSheet } from '@/components/ui/sheet/BottomSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { ObjectTag } from './records';

export type TagAction = 'add' | 'remove';

export type TagsOptions<Tag> = {
  tags?: readonly Tag[];
  /**
   * Those already carried, or of the other kind by `compartido`, are left out when shown.
   */
  suggestions?: readonly Tag[];
  /**
   * Asked for picked suggestions as well as typed text. Without it, any text passes.
   */
  isValidNewTag?: (text: string) => boolean;
  /** It edits the shared tags of a net, not the personal ones. */
  sharedTags?: boolean;
  /**
   * When false, the input row goes, and with it the suggestions; chips can still be removed.
   */
  canAddTags?: boolean;
};

type Props = TagsOptions<ObjectTag> & {
  /** Tells whether the change held. */
  onChange: (action: TagAction, tag: ObjectTag) => Promise<boolean>;
  /** The tags as the owner has accepted them so far. */
  confirmed: () => readonly ObjectTag[];
  /**
   * Called once the sheet is hidden, not when the close button is pressed.
   */
  onClose: () => void;
};

/**
 * Given to the sheet and to the view inside it, so the two must stay equal.
 */
const HEIGHT = 400;
/** A drag on the content scrolls its lists. */
const ONLY_BY_GRIP = { current: 1 };
/**
 * A space ends a tag only as the last character: "casa " gives "casa", while "casa roja," gives
 * the single tag "casa roja".
 */
const ENDS_A_TAG = /[, ;]$/;
/**
 * Takes the spaces after a comma or semicolon along, so "a, b;c" gives "a", "b" and "c".
 */
const BETWEEN_TAGS = /[,;] */;

const findTags = findBy(({ tag }: ObjectTag) => tag);
/**
 * `sistema` counts only when `puedeEliminar` is null or absent; a present but falsy
 * `puedeEliminar` keeps the tag from being removed.
 */
const canRemove = ({ puedeEliminar, sistema }: ObjectTag) => puedeEliminar ?? !sistema;

/** The sheet that `selectTags` opens. */
export function TagsSelector({ tags = [], suggestions = [], sharedTags, canAddTags = true, ...owner }: Props) {
  const [open, setOpen] = useState(true);
  // Starts from the prop and then lives on its own: a later change of `tags` does not reach the
  // open sheet.
  const [current, setCurrent] = useState(tags);
  const [text, setText] = useState('');
  const [showResults, setShowResults] = useState(false);
  // The text of the one chip that waits for its second press. Marking another chip moves the mark.
  const [marked, setMarked] = useState<string>();

  // Compares the exact text, so "Casa" and "casa" are two tags.
  const carries = (wanted: string) => current.some(({ tag }) => tag === wanted);
  // The double negation makes an absent flag equal to a false one; without it, undefined and false
  // would differ and hide personal suggestions.
  const offered = suggestions.filter(({ tag, compartido }) => !!compartido === !!sharedTags && !carries(tag));
  const results = findTags(offered, text.trim());
  const title = t(sharedTags ? 'MSG_etiquetas_compartidas' : 'MSG_etiquetas');

  // Shows the change, sends it, and repairs the list if it did not hold. Resolves to whether it
  // held.
  async function change(action: TagAction, changed: ObjectTag) {
    // Replaces this tag alone, working from the latest list, so that changes still under way for
    // other tags survive. The tag is filtered out before it is appended, which keeps the chip keys
    // unique.
    const show = (kept: readonly ObjectTag[]) =>
      setCurrent((before) => [...before.filter(({ tag }) => tag !== changed.tag), ...kept]);
    setMarked(undefined);
    show(action === 'add' ? [changed] : []);
    const held = await owner.onChange(action, changed);
    // A refused addition finds nothing confirmed and its chip goes; a refused removal finds the
    // tag and puts it back, at the end of the list.
    if (!held) show(owner.confirmed().filter(({ tag }) => tag === changed.tag));
    return held;
  }

  /** Tells whether the object carries it now. */
  async function add(added: ObjectTag) {
    // The input is emptied before any wait, so that what is typed during the request is not wiped
    // by its answer.
    setMarked(undefined);
    setShowResults(false);
    setText('');
    // Only an explicit false refuses the tag. One that is already carried counts as success
    // without a request.
    if (owner.isValidNewTag?.(added.tag) !== false) return carries(added.tag) || change('add', added);
    void showAlert(t('MVL_etiqueta_no_valida'));
    return false;
  }

  /** What did not become a tag goes back to where it was typed, before whatever was typed since. */
  async function addTyped(tag: string) {
    // Empty pieces are skipped. If "madera" fails while "rib" is being typed, the input becomes
    // "madera, rib".
    if (tag && !(await add({ tag }))) setText((now) => (now ? `${tag}, ${now}` : tag));
  }

  // Each piece is added on its own, so one that fails returns to the input without holding back
  // the others.
  const endTags = (typed: string) => typed.split(BETWEEN_TAGS).map(addTyped);

  function type(typed: string) {
    // The closing separator is cut off before the split. The text is not stored here, because
    // `add` empties the input; a lone "," gives an empty piece and leaves the input as it was.
    if (ENDS_A_TAG.test(typed)) return endTags(typed.slice(0, -1));
    setText(typed);
    setShowResults(true);
  }

  function pressChip(chip: ObjectTag) {
    // The first press marks a removable chip and the second removes it. A chip that may not be
    // removed ignores the press and leaves the present mark alone.
    if (marked === chip.tag) void change('remove', chip);
    else if (canRemove(chip)) setMarked(chip.tag);
  }

  function close() {
    Keyboard.dismiss();
    // Only starts the closing. `onClose` waits for the sheet's `onHidden`, so the owner does not
    // take it away halfway.
    setOpen(false);
  }

  return (
    <BottomSheet
      label={title}
      open={open}
      height={HEIGHT}
      darkness={0.3}
      scrolled={ONLY_BY_GRIP}
      onDismiss={close}
      onHidden={owner.onClose}
    >
      <View style={styles.sheet}>
        <View style={styles.header}>
          <Icon name={sharedTags ? 'user-tag' : 'tags'} size={22} color={AppColors.primary} />
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <RoundButton icon="times" label={t('MSG_cerrar')} onPress={close} />
        </View>
        {canAddTags && (
          <View style={styles.input}>
            <BareInput
              aria-label={t('MVL_seleccionar_etiquetas')}
              placeholder={t('MVL_seleccionar_etiquetas')}
              value={text}
              autoCapitalize="none"
              autoCorrect={false}
              submitBehavior="submit"
              onChangeText={type}
              onFocus={() => setShowResults(true)}
              onPressIn={() => setShowResults(true)}
              onSubmitEditing={() => endTags(text)}
            />
            {!!text && <RoundButton icon="times" label={t('MVL_borrar_busqueda')} onPress={() => setText('')} />}
            <RoundButton
              icon={showResults ? 'caret-up' : 'caret-down'}
              label={t('MVL_sugerencias')}
              onPress={() => setShowResults(!showResults)}
            />
          </View>
        )}
        <View style={styles.body}>
          <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.chips}>
            {current.length === 0 && <Text style={styles.none}>{t('MSG_sin_etiquetas')}</Text>}
            {current.map((chip) => (
              <Touchable
                key={chip.tag}
                compact
                label={marked === chip.tag ? `${t('MSG_eliminar')}: ${chip.tag}` : chip.tag}
                onPress={() => pressChip(chip)}
                style={[styles.chip, marked === chip.tag && styles.marked]}
              >
                <Text style={styles.chipText}>{marked === chip.tag ? `${chip.tag} [X]` : chip.tag}</Text>
              </Touchable>
            ))}
          </ScrollView>
          {showResults && results.length > 0 && (
            <List
              data={results}
              keyExtractor={({ tag }) => tag}
              keyboardShouldPersistTaps="always"
              style={styles.results}
              renderItem={({ item }) => (
                <Touchable label={item.tag} onPress={() => add(item)} style={styles.result}>
                  <Text style={styles.resultText}>{item.tag}</Text>
                </Touchable>
              )}
            />
          )}
        </View>
      </View>
    </BottomSheet>
  );
}

/**
 * A glyph has no words of its own, so each use must pass a translated label.
 */
function RoundButton({ icon, label, onPress }: { icon: GlyphName; label: string; onPress: () => void }) {
  return (
    <Touchable label={label} onPress={onPress} style={styles.button}>
      <CircleIcon
        name={icon}
        solid
        size={28}
        glyphSize={15}
        color={AppColors.closeIconColor}
        backgroundColor={AppColors.sidebarHeaderSection}
      />
    </Touchable>
  );
}

/**
 * The results are placed absolutely inside `body`, so they cover the chips instead of pushing them
 * down, and scroll beyond a height of 250.
 */
const styles = StyleSheet.create({
  sheet: { flexShrink: 1, height: HEIGHT, paddingHorizontal: 16 },
  header: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingBottom: 4 },
  title: { flex: 1, fontSize: 18, fontWeight: '500', color: AppColors.secondary },
  button: { alignItems: 'center' },
  input: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 12,
    borderRadius: 8,
    borderWidth: 1,
    borderColor: AppColors.borderInputColor,
  },
  body: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10, paddingVertical: 16 },
  chip: {
    maxWidth: '100%',
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 18,
    backgroundColor: AppColors.primary,
  },
  marked: { backgroundColor: '#e56051' },
  chipText: { fontSize: 15, color: AppColors.white },
  none: { marginTop: 24, fontSize: 15, color: AppColors.closeIconColor },
  results: {
    position: 'absolute',
    top: 4,
    left: 0,
    right: 0,
    maxHeight: 250,
    borderRadius: 8,
    backgroundColor: AppColors.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.25)',
  },
  result: { paddingHorizontal: 12 },
  resultText: { fontSize: 15, color: AppColors.textPrimary },
});
