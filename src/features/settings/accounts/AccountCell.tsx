/*
 * Draws one linked account as a grid cell with picture, name, email and organisation. Pressing the
 * card and pressing the remove button are separate actions, both handed in by the parent. The
 * cell's height is fixed and its width is a share of the row, so the parent decides the number of
 * columns.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { LinkedAccount } from '@/core/records';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

/** A cell's height, and its least width. */
export const CELL_SIZE = 145;

/**
 * One line each and a capped font scale keep the texts inside the fixed height. At 1.2 the three
 * lines take about 62 with their margin, and with the picture's 60 that fits in the 137 left by
 * the padding.
 */
const oneLine = { numberOfLines: 1, maxFontSizeMultiplier: 1.2 };

type Props = { account: LinkedAccount; columns: number; onPress: () => void; onUnlink: () => void };

export function AccountCell({ account, columns, onPress, onUnlink }: Props) {
  const name = bestUserName(account);
  const email = getTextWithoutHTML(account.email);
  // The label skips empty parts: a name and an organisation without an email read as "name,
  // organisation". The remove button is a sibling of the touchable, not its child, so it has its
  // own press and its own label. With 3 columns the width is 33.3%.
  return (
    <View style={[styles.cell, { width: `${100 / columns}%` }]}>
      <Touchable
        label={[name, email, account.entorno].filter(Boolean).join(', ')}
        onPress={onPress}
        style={styles.card}
      >
        <PersonPicture person={account} size={60} />
        <Text {...oneLine} style={styles.name}>
          {name}
        </Text>
        <Text {...oneLine} style={styles.detail}>
          {email}
        </Text>
        <Text {...oneLine} style={[styles.detail, styles.organisation]}>
          {account.entorno}
        </Text>
      </Touchable>
      <RemoveButton label={`${t('MSG_desvincular')} ${email || name}`} onPress={onUnlink} style={styles.bin} />
    </View>
  );
}

/**
 * The button's offset of 4 equals the cell's padding, which puts it in the corner of the card.
 */
const styles = StyleSheet.create({
  cell: { height: CELL_SIZE, padding: 4 },
  card: { flex: 1, alignItems: 'center', paddingHorizontal: 8, borderRadius: 12, backgroundColor: AppColors.lightGray },
  name: { marginTop: 2, fontSize: 15, lineHeight: 20, fontWeight: '500', color: AppColors.textPrimary },
  detail: { fontSize: 12, lineHeight: 16, color: AppColors.closeIconColor },
  organisation: { fontWeight: '500', color: AppColors.primary },
  bin: { position: 'absolute', top: 4, right: 4 },
});
