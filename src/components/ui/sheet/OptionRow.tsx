/*
 * Turns one option into a row, in the look of a sheet, a select or a menu. The checks run in a
 * fixed order: separator first, then the strip of reactions, then an ordinary entry, which is a
 * colour if it has no name and an icon with text otherwise. An ordinary row answers with its
 * option, the strip with the reaction that was pressed.
 */
import { memo } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { ROW_HEIGHT, SEPARATOR_HEIGHT } from './optionList';
import { optionStyles } from './optionStyles';
import { REACTIONS_ID, type SheetOption, type SheetReaction } from './SheetOption';

/**
 * The reaction whose icon is not drawn solid.
 */
const NO_REACTION = 'reactions-ninguna';

/**
 * What differs between the looks; `row` and `label` are laid over the shared styles. A select sets
 * no limit on lines, so its row has a minimum height and grows with the text, while the others cut
 * the name off after two lines.
 */
const looks = {
  sheet: { reader: 'actionSheet', iconBox: 36, lines: 2, row: {}, label: {} },
  select: {
    reader: 'select',
    iconBox: 32,
    lines: undefined,
    row: { height: 'auto', minHeight: ROW_HEIGHT, borderBottomWidth: 1 },
    label: { fontSize: 14, paddingVertical: 6 },
  },
  menu: { reader: 'select', iconBox: 24, lines: 2, row: { paddingHorizontal: 16, borderBottomWidth: 0 }, label: {} },
} as const;

type Props = {
  data: SheetOption;
  /** Called with `data`, or with the pressed entry of its reactions. */
  action: (chosen: SheetOption) => void;
  look?: keyof typeof looks;
  /**
   * Hides the line under the row by making it transparent, so the row keeps its height.
   */
  last?: boolean;
  disabled?: boolean;
};

/** An entry of the sheet, a select or a menu: a separator, the reactions, a colour, or an icon and a name. */
export const OptionRow = memo(({ data, action, look = 'sheet', last, disabled }: Props) => {
  const { reader, iconBox, lines, row, label } = looks[look];
  // Later styles win: the look overrides the shared row, and `last` overrides both.
  const frame = [optionStyles.row, row, last && styles.last];
  if (data.separator) return <View role="separator" style={styles.separator} />;

  // The id alone marks the strip. If it has no reactions, an empty strip is drawn.
  if (data.id === REACTIONS_ID) {
    return (
      <View role="group" aria-label={t('MSG_reacciones')} style={[frame, styles.strip]}>
        <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.reactions}>
          {data.reacciones?.map((reaction) => (
            <Touchable
              key={reaction.id}
              label={spoken(reaction)}
              onPress={() => action(reaction)}
              style={styles.centre}
            >
              <Icon reader={reader} icon={reaction.icon && { ...reaction.icon, solid: reaction.id !== NO_REACTION }} />
            </Touchable>
          ))}
        </ScrollView>
      </View>
    );
  }

  // A number becomes text too, so a name of 0 is shown as '0' and does not count as missing.
  const name = String(data.name ?? '');
  // A name beats a colour: an option with both is drawn as text. A swatch has no text to read out,
  // so its label is made from the colour's value.
  const swatch = name ? undefined : data.color;
  return (
    <Touchable
      role={look === 'menu' ? 'menuitem' : 'button'}
      label={swatch ? `${t('MSG_color')} ${swatch}` : name}
      disabled={disabled}
      onPress={() => action(data)}
      style={frame}
    >
      {swatch ? (
        <View style={[styles.swatch, { backgroundColor: swatch }]} />
      ) : (
        <>
          {data.icon && (
            <View style={[styles.centre, { width: iconBox }]}>
              <Icon reader={reader} icon={data.icon} />
            </View>
          )}
          <Text
            style={[optionStyles.label, label, look === 'menu' && !data.icon && styles.flush]}
            numberOfLines={lines}
          >
            {name}
          </Text>
        </>
      )}
    </Touchable>
  );
});

/**
 * The reaction's own name comes first. Without one the id gives the key: 'reactions-ninguna' looks
 * up 'MVL_reaccion_ninguna', and if there is no such text, 'ninguna' is spoken. Further hyphens
 * become underscores in the key but stay in the fallback.
 */
function spoken({ id, name }: SheetReaction) {
  const kind = String(id).replace('reactions-', '');
  return name ?? t(`MVL_reaccion_${kind.replaceAll('-', '_')}`, { defaultValue: kind });
}

const styles = StyleSheet.create({
  separator: { height: SEPARATOR_HEIGHT, backgroundColor: AppColors.gray },
  last: { borderBottomColor: 'transparent' },
  strip: { paddingHorizontal: 5 },
  reactions: { flexGrow: 1, justifyContent: 'space-evenly' },
  centre: { alignItems: 'center' },
  flush: { marginLeft: 0 },
  swatch: {
    flex: 1,
    height: 20,
    marginHorizontal: 20,
    borderRadius: 4,
    borderWidth: 1,
    borderColor: AppColors.actionButtonOpacity,
  },
});
