/*
 * Shows the small display pieces of the interface: round icons, initials, counters, a pressable
 * area and the loading mark. Most samples are fixed; the `Touchable` ones feed a counter printed
 * beside them, which makes the effect of a press visible and lets a short press be told from a
 * long one.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { IconText } from '@/components/ui/badges/IconText';
import { Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

const { white, primary, error, success, lightGray } = AppColors;

/**
 * The second row passes half the circle's size as `glyphSize`, such as 27.5 for 55, while the
 * first leaves the glyph to the component's default. The digits added to `secondary` are a hex
 * alpha: 80 is about half opaque and 40 about a quarter, which works only while that colour is
 * written with six hex digits.
 */
export default function Badges() {
  // A short press adds 1 and a long one 10, so one of each from zero shows 11. The disabled button
  // has no handler and leaves the number alone.
  const [presses, setPresses] = useState(0);
  return (
    <>
      <Specimen title="CircleIcon" row>
        <CircleIcon name="share" solid size={46} color={white} backgroundColor={AppColors.darkGrayWithOpacity} />
        <CircleIcon name="rotate-right" size={46} color={white} backgroundColor={AppColors.highlightWithOpacity} />
        <CircleIcon name="xmark" solid size={36} color={white} backgroundColor={`${AppColors.secondary}80`} />
        <CircleIcon name="info" solid size={36} color={white} backgroundColor={`${AppColors.secondary}40`} />
        <CircleIcon name="check" solid size={28} color={error} backgroundColor={AppColors.highlightWithOpacity} />
      </Specimen>
      <Specimen title="CircleIcon, with a smaller glyph" row>
        <CircleIcon name="phone" solid size={55} glyphSize={27.5} color={white} backgroundColor={success} />
        <CircleIcon name="phone-hangup" solid size={55} glyphSize={27.5} color={white} backgroundColor={error} />
        <CircleIcon name="pencil" size={46} glyphSize={23} color={primary} backgroundColor={lightGray} />
        <CircleIcon name="times" size={25} glyphSize={12.5} color={error} backgroundColor={lightGray} />
      </Specimen>
      <Specimen title="IconText" row>
        <IconText />
        <IconText title="Q" />
        <IconText title="EDV" size={100} backgroundColor={AppColors.documentColor} />
      </Specimen>
      <Specimen title="Badge" row>
        <Badge value={0} />
        <Badge value={7} />
        <Badge value={42} color={AppColors.badgeNotificationsChatsSupport} />
        <Badge value="+99" />
        <Badge value={3} size={30} color={AppColors.warning} textColor={AppColors.black} />
      </Specimen>
      <Specimen title="Touchable: a long press counts ten; disabled" row>
        <Touchable
          label="Add"
          style={AppStyles.containerCentered}
          onPress={() => setPresses(presses + 1)}
          onLongPress={() => setPresses(presses + 10)}
        >
          <Icon name="plus" size={22} color={primary} />
        </Touchable>
        <Touchable label="Remove" disabled style={AppStyles.containerCentered}>
          <Icon name="trash" size={22} color={primary} />
        </Touchable>
        <Text>{presses}</Text>
      </Specimen>
      <Specimen title="Loading: plain, and boxed over content" row>
        <View style={styles.screen}>
          <Loading />
        </View>
        <View style={styles.screen}>
          <Text>The screen that waits</Text>
          <Loading styleWrapper={AppStyles.loadingWrapper} styleContent={AppStyles.loadingContent} color={white} />
        </View>
      </Specimen>
    </>
  );
}

/**
 * The fixed height gives the loading mark an area to fill, and `flex` shares the row's width
 * between both samples. The second holds text as well, to show the boxed form over content.
 */
const styles = StyleSheet.create({ screen: { flex: 1, height: 150 } });
