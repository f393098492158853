/*
 * Draws a select row with a picture of the value, its text, and a down arrow while the row is
 * enabled. SelectFrame supplies the frame, the press and the text to show, and a helper picks the
 * picture from the image or icon given.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { IdentityIcon, RoundPicture } from '@/components/ui/sheet/IdentityIcon';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { type SelectFormProps, SelectFrame } from './SelectFrame';

/**
 * The box has this width whatever is drawn in it, so with its margin of 10 the text starts 40 from
 * where the box begins, even beside a narrower icon.
 */
const PICTURE = 30;

type Props<Id extends string> = SelectFormProps<Id> & {
  /** Wins over `iconValue`. The type "avatar" makes it round. */
  imageValue?: { type?: string; url?: string } | null;
};

/** The select row that shows a picture of its value. */
export function SelectForm2<Id extends string>({ imageValue, ...props }: Props<Id>) {
  // Used only while disabled: with a truthy selected value the text takes the form's text colour,
  // otherwise the shared disabled style.
  const disabledStyle = props.selectedItemValue ? styles.disabled : AppStyles.formItemDisabled;
  return (
    <SelectFrame
      {...props}
      drawValue={(text) => (
        <>
          {(imageValue || props.iconValue) && (
            <View style={styles.picture}>
              <ValuePicture imageValue={imageValue} iconValue={props.iconValue} />
            </View>
          )}
          <Text numberOfLines={1} style={[styles.text, props.disabled && disabledStyle]}>
            {text}
          </Text>
          {!props.disabled && <Icon name="angle-down" size={20} color={AppColors.link} />}
        </>
      )}
    />
  );
}

/**
 * The row draws this only when an image or an icon is given, so once both image cases have
 * returned, iconValue is set.
 */
function ValuePicture({ imageValue, iconValue }: Pick<Props<string>, 'imageValue' | 'iconValue'>) {
  // Has to come before the plain image check, which would match an avatar too.
  if (imageValue?.type === 'avatar') return <RoundPicture uri={imageValue.url} size={PICTURE} />;
  if (imageValue) return <ImageQuelva source={{ uri: imageValue.url ?? '' }} resizeMode="cover" style={styles.image} />;
  if (iconValue?.type === 'identity')
    return <IdentityIcon size={PICTURE} urlImageIdentity={iconValue.urlImageIdentity} />;
  return <Icon reader="selectForm2" icon={iconValue} />;
}

const styles = StyleSheet.create({
  picture: { width: PICTURE, marginRight: 10, alignItems: 'center' },
  image: { width: PICTURE, height: PICTURE },
  text: { flex: 1, marginRight: 6, fontSize: 15, color: AppColors.link },
  disabled: { color: AppColors.formTextColor },
});
