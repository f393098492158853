/*
 * A search bar whose text is held by the caller: it comes in as `searchText`, and each change goes
 * out through `handleSearch`. The cross sends an empty string the same way. The remaining props
 * reach `BareInput` last, so they can replace the defaults set here, `value` and `onChangeText`
 * included.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '@/i18n';
import { BareInput, type BareInputProps } from '../controls/BareInput';
import { IconButton } from '../controls/IconButton';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';

interface Props extends BareInputProps {
  /** Gets the whole text at every change: waiting and filtering are the caller's. */
  handleSearch: (text: string) => void;
  /**
   * Must follow what `handleSearch` receives, since it is both the input's value and what the
   * cross goes by. Left out, it counts as empty and there is no cross.
   */
  searchText?: string;
  /**
   * Called after `handleSearch('')`, and only by the cross: deleting the last letter by hand does
   * not call it.
   */
  handleOnClear?: () => void;
  /**
   * Takes off the line below the bar. With a `containerStyle` it changes nothing.
   */
  hideSearchBorders?: boolean;
  /** Replaces the bar's own spacing, colour and border. */
  containerStyle?: StyleProp<ViewStyle>;
}

export function SearchQuelva({
  handleSearch,
  searchText = '',
  placeholder = t('MSG_filtrar'),
  handleOnClear,
  hideSearchBorders,
  containerStyle,
  ...input
}: Props) {
  const clear = () => {
    handleSearch('');
    handleOnClear?.();
  };
  return (
    <View style={containerStyle ?? [styles.bar, !hideSearchBorders && styles.border]}>
      <View style={styles.row}>
        <View style={styles.box} />
        <Icon name="search" size={20} color={AppColors.closeIconColor} />
        <BareInput
          role="searchbox"
          value={searchText}
          onChangeText={handleSearch}
          placeholder={placeholder}
          placeholderTextColor={AppColors.closeIconColor}
          enterKeyHint="search"
          autoCorrect={false}
          autoCapitalize="none"
          autoComplete="off"
          allowFontScaling={false}
          {...input}
        />
        {searchText !== '' && (
          <IconButton
            icon="times"
            size={18}
            color={AppColors.closeIconColor}
            label={t('MVL_borrar_busqueda')}
            onPress={clear}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { paddingHorizontal: 10, paddingVertical: 1, backgroundColor: AppColors.white },
  border: { borderBottomWidth: 1, borderBottomColor: AppColors.sidebarHeaderSection },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingLeft: 10 },
  // The box is drawn lower than the touch area of the text and the button over it.
  box: {
    position: 'absolute',
    top: 4,
    right: 0,
    bottom: 4,
    left: 0,
    borderRadius: 8,
    backgroundColor: AppColors.sidebarHeaderSection,
  },
});
