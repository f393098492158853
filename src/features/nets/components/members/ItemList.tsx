/*
 * Provides the shared pieces of the member screens: a row for a person or team, the mark lines
 * below a name, an empty-list text and a bar of buttons. ItemList takes a picture, texts and
 * optional marks, and becomes touchable only when it gets an onPress. MARKS names the standings
 * that callers pick from, and MarkLine draws one, either inside a row or on its own in a larger
 * size.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { DetailLines, ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { RowLook } from '@/containers/picker/CheckRow';
import { TeamIcon } from '@/features/people/components/teams/TeamIcon';
import { type TextKey, t } from '@/i18n';
import type { Role } from '../../InvitationsUtils';

/** A line under a name that tells how somebody stands in the net. */
export type Mark = { text: TextKey; icon?: GlyphName | 'team'; color?: string; iconColor?: string };

/**
 * The satisfies clause demands an entry for each Role as well as the three extra keys, so a new
 * role fails to compile until it has a mark. Because of as const, callers still see the exact keys
 * and texts.
 */
export const MARKS = {
  fromTeam: { text: 'MSG_anadido_desde_equipo', icon: 'team' },
  pending: { text: 'MSG_no_ha_aceptado_la_invitacion', icon: 'clock', iconColor: AppColors.warning },
  owner: { text: 'MSG_propietario_de_la_red', icon: 'user', color: AppColors.supervisor },
  supervisor: { text: 'MSG_esta_persona_es_supervisor', icon: 'user-ninja', color: AppColors.supervisor },
  'supervisar-sin-leer': { text: 'MSG_supervision_ofuscada', icon: 'user-visor', color: AppColors.supervisor },
  vip: { text: 'MSG_esta_persona_es_vip', icon: 'user-check', color: AppColors.vip },
} as const satisfies Record<Role | 'owner' | 'fromTeam' | 'pending', Mark>;

type Props = RowLook & {
  marks?: readonly (Mark | false | undefined)[];
  /** Chosen here, and not sent yet. */
  added?: boolean;
  onPress?: () => void;
  /** For a row that opens in place. */
  expanded?: boolean;
  below?: ReactNode;
  right?: ReactNode;
};

/** A person or a team of a net. */
export function ItemList({ picture, title, lines = [], marks = [], added, onPress, expanded, below, right }: Props) {
  // Callers may write conditions straight into the array, as in a flag && MARKS.pending; falsy
  // entries are dropped here. The text serves as the React key, so two marks of one row must not
  // share it.
  const shown = marks.filter((mark) => !!mark);
  const style = [styles.row, added && styles.added];
  const content = (
    <>
      {picture}
      <View style={styles.texts}>
        <ListItemTitle numberOfLines={1}>{title}</ListItemTitle>
        <DetailLines lines={lines} />
        {shown.map((mark) => (
          <MarkLine key={mark.text} mark={mark} />
        ))}
        {below}
      </View>
      {right}
    </>
  );
  // Without an action the row is a plain View, with no chevron and no spoken label of its own.
  if (!onPress) return <View style={style}>{content}</View>;
  // Leaving expanded undefined means the row leads to another screen, and the chevron points
  // right. A boolean means it opens in place: up when open, down when closed.
  const chevron = expanded === undefined ? 'chevron-right' : expanded ? 'chevron-up' : 'chevron-down';
  // The label joins title, detail lines and translated marks, but not what is passed as below or
  // right. The wrapped onPress keeps the touch event from reaching the caller.
  return (
    <Touchable
      label={[title, ...lines, ...shown.map(({ text }) => t(text))].join(', ')}
      aria-expanded={expanded}
      onPress={() => onPress()}
      style={style}
    >
      {content}
      <Icon name={chevron} size={18} color={AppColors.darkGray} />
    </Touchable>
  );
}

export function MarkLine({ mark, size = 14 }: { mark: Mark; size?: number }) {
  // Each colour falls back to the one before it: the icon takes the text colour, and the text
  // takes the secondary colour. The pending mark sets only iconColor, so its clock is in the
  // warning colour beside secondary text.
  const { text, icon, color = AppColors.secondary, iconColor = color } = mark;
  // Bold is tied to a colour set on the mark itself, not to the fallback. Icons are drawn 2 larger
  // than the text, so 14 gives 16 and 18 gives 20, while the team icon stays at 16.
  return (
    <View style={styles.mark}>
      {icon === 'team' ? <TeamIcon size={16} /> : icon && <Icon name={icon} size={size + 2} color={iconColor} />}
      <Text style={[styles.markText, { fontSize: size, color }, !!mark.color && styles.role]}>{t(text)}</Text>
    </View>
  );
}

export function NoDataSection({ message }: { message: string }) {
  return <Text style={styles.noData}>{message}</Text>;
}

type Action = { title: string; onPress: () => void; color?: string };

/** The centred buttons over a list. */
export function ListButtons({ buttons }: { buttons: readonly (Action | false)[] }) {
  // The button's own props are spread after the default colour, so a colour given there wins. A
  // false entry renders nothing, which lets callers include a button conditionally.
  return (
    <View style={styles.buttons}>
      {buttons.map((button) => button && <Button key={button.title} color={AppColors.highlight} {...button} />)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  added: { backgroundColor: AppColors.selectedItem },
  texts: { flex: 1, gap: 1 },
  mark: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  markText: { flexShrink: 1 },
  role: { fontWeight: 'bold' },
  noData: { margin: 20, fontSize: 16, textAlign: 'center', color: AppColors.highlight },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 12, paddingBottom: 12 },
});
