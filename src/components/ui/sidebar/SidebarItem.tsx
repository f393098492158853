/*
 * Draws one row of a side panel: a main area that passes the row's id to `action`, with an
 * optional options button before it and an edit button after it. These are siblings, not nested,
 * so pressing one of them does not run `action`. The row keeps no state: `selected` comes from the
 * caller, who changes it in answer to `action`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { t } from '@/i18n';
import { Badge } from '../Badge';
import { IconButton, OptionsButton } from '../controls/IconButton';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import type { IconDescriptor } from '../icons/IconDescriptor';
import { Touchable } from '../Touchable';
import { AppColors, AppStyles } from '../theme';

export interface SidebarRow {
  id: string;
  name: string;
  action: (id: string) => void;
  /**
   * True when left out: the row is then a check box, otherwise a plain button without a box.
   */
  hasCheck?: boolean;
  selected?: boolean;
  /** Of the check box. */
  color?: string;
  /**
   * Passed to Icon as it is, whereas `iconName` is first wrapped as `{ name }`.
   */
  icon?: IconDescriptor;
  /** Wins over `icon`. */
  iconName?: GlyphName;
  /**
   * Null and 0 draw no counter and are not spoken.
   */
  notifications?: number | null;
  /** Shows the muted mark in place of the counter. */
  muted?: boolean;
  /** Draws a flag, whose counter has its colour. */
  colorFlag?: string;
  /** Of the counter. */
  colorTag?: string;
  isSharedTag?: boolean;
  editAction?: () => void;
}

/**
 * `Extra` types the further fields of a record, so that the callback can read them without a cast.
 * It receives the props object itself, callbacks included.
 */
type Props<Extra> = SidebarRow & Extra & { openOptionsSelector?: (row: SidebarRow & Extra) => void };

/** A whole record may be spread into a row: `openOptionsSelector` gets it back. */
export function SidebarItem<Extra = unknown>(props: Props<Extra>) {
  const { id, name, action, hasCheck = true, selected = false, color, icon, iconName, notifications, muted } = props;
  const { colorFlag, colorTag, isSharedTag, openOptionsSelector, editAction } = props;
  // What is spoken after the name: a row "Ventas" with 12 notifications reads "Ventas, 12", a
  // muted one has the muted text in place of the number, and one with 0 has just its name.
  const status = muted ? t('MVL_notificaciones_silenciadas') : notifications;
  return (
    <View style={[AppStyles.sidebarItem, styles.row]}>
      {openOptionsSelector && <OptionsButton of={name} onPress={() => openOptionsSelector(props)} />}
      <Touchable
        role={hasCheck ? 'checkbox' : 'button'}
        aria-checked={hasCheck ? selected : undefined}
        label={status ? `${name}, ${status}` : name}
        onPress={() => action(id)}
        style={[styles.main, openOptionsSelector && styles.afterOptions]}
      >
        {hasCheck && (
          <View style={styles.box}>
            <Icon
              name={selected ? 'check-square' : 'square'}
              size={20}
              color={color || (selected ? AppColors.primary : AppColors.black)}
            />
          </View>
        )}
        {(iconName || icon) && (
          <View style={styles.box}>
            <Icon icon={iconName ? { name: iconName } : icon} reader="sidebarItem" />
          </View>
        )}
        {!!colorFlag && <Icon name="flag" solid size={18} color={colorFlag} />}
        <Text numberOfLines={2} style={[styles.label, selected && styles.selected]}>
          {name}
        </Text>
        {isSharedTag && <Icon name="user-tag" size={18} color={AppColors.primary} />}
        {muted ? (
          <Icon name="volume-xmark" size={18} color={AppColors.darkGray} />
        ) : (
          !!notifications && <Badge value={notifications} color={colorFlag ?? colorTag} style={styles.badge} />
        )}
      </Touchable>
      {editAction && (
        <IconButton icon="pen-to-square" size={20} label={`${t('MSG_editar')}: ${name}`} onPress={editAction} />
      )}
    </View>
  );
}

/**
 * These come after the shared styles in each style array, so `padding: 0` here wins over the 10 of
 * sidebarItem.
 */
const styles = StyleSheet.create({
  // The spacing lies inside the buttons, so that the whole row answers.
  row: { padding: 0 },
  main: { flex: 1, flexDirection: 'row', gap: 6, paddingHorizontal: 10 },
  afterOptions: { paddingLeft: 0 },
  box: { alignItems: 'center', justifyContent: 'center', width: 26, height: 20 },
  label: { flex: 1, marginLeft: 3, fontSize: 15, color: AppColors.textPrimary },
  selected: { fontWeight: 'bold', color: AppColors.primary },
  badge: { alignSelf: 'center' },
});
