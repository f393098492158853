/*
 * Draws the rows of a file explorer and its button for a new folder. `FolderRow` is an
 * `ExplorerRow` with a coloured folder as its picture, and `ExplorerRow` sets that picture in a
 * box of fixed width, so that titles line up.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { getFolderColor } from '@/components/ui/ColorUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { ListRow } from '@/components/ui/screen/ListRow';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * Used by both the row style and `rowLayout`, which must agree, or a list would scroll to the
 * wrong place. The height includes the bottom border, so row 3 starts at 195.
 */
const ROW_HEIGHT = 65;

/** All rows of the explorer are equally high, so a list places them without measuring. */
export const rowLayout = (_: unknown, index: number) => ({ index, length: ROW_HEIGHT, offset: ROW_HEIGHT * index });

type Props = { name?: string; onPress: () => void; onLongPress?: () => void };

/**
 * What is set after the spread wins, so a caller cannot change the height that the layout counts
 * on.
 */
export function ExplorerRow({
  name = '',
  picture,
  ...row
}: Props & { picture: ReactNode; subtitle?: string; chevron?: boolean; ellipsizeMode?: 'middle' }) {
  return <ListRow {...row} title={name} left={<View style={styles.picture}>{picture}</View>} style={styles.row} />;
}

/** `color` is a name of the palette. */
export function FolderRow({ color, ...row }: Props & { color?: string }) {
  return (
    <ExplorerRow {...row} chevron picture={<Icon name="folder" solid size={32} color={getFolderColor(color)} />} />
  );
}

export function NewFolderButton({ onPress }: { onPress: () => void }) {
  return (
    <FloatingActionButton
      label={t('MSG_nueva_carpeta')}
      icon={{ name: 'folder-plus', color: AppColors.white, size: 24 }}
      onPress={onPress}
    />
  );
}

const styles = StyleSheet.create({
  row: { height: ROW_HEIGHT, borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: AppColors.gray },
  picture: { width: 40, alignItems: 'center' },
});
