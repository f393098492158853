/*
 * Shows the linked accounts in a strip that slides down from above the window and reports the one
 * pressed. The strip owns its open state: a choice, a press beside it or the layer's close request
 * sets that to false, and the slide then runs back. The parent hears of the end through
 * `handleClose`, so it should keep the strip mounted until then.
 */
import { useState } from 'react';
import { Animated, Easing, ScrollView, StyleSheet, Text, useWindowDimensions } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Backdrop } from '@/components/ui/overlays/Backdrop';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { useSlide } from '@/components/ui/overlays/useSlide';
import { useInsets } from '@/components/ui/screen/useInsets';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { bestUserName } from '@/core/utils/UserUtils';
import type { LinkedAccountEntry } from '@/features/settings/accounts/linkedAccountsOf';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { DOCK_WIDTH } from './Dock';

/**
 * Used for the style, the slide and the hidden position alike, so the three stay in step.
 */
const HEIGHT = 85;
const easing = Easing.out(Easing.cubic);
/**
 * Text keeps its size because the strip's height is fixed: a picture of 43, two lines of 14 and a
 * margin of 5 take 76 of the 85.
 */
const oneLine = { numberOfLines: 1, allowFontScaling: false };

type Props = {
  accounts: LinkedAccountEntry[];
  /** Of the dock's profile picture. */
  positionModal: { width: number };
  /**
   * Called at the press itself, before the strip has slid away.
   */
  handleSelectAccount: (account: LinkedAccountEntry) => void;
  /** It has slid away, with or without a choice. */
  handleClose: () => void;
};

/** The strip of linked accounts that comes down beside the dock's profile picture. */
export function AccountsModal({ accounts, positionModal, handleSelectAccount, handleClose }: Props) {
  const [open, setOpen] = useState(true);
  const { top, left } = useInsets();
  const { width, height } = useWindowDimensions();
  const { progress } = useSlide({ open, height: HEIGHT, duration: 300, easing, onHidden: handleClose });
  // The inset counts too, since the strip rests below it: with a top of 40 it starts at -125,
  // wholly out of the window.
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [-HEIGHT - top, 0] });
  // In an upright window of 400 with a picture of 55, the strip gets 360 - 55 = 305. A window
  // wider than high gives it 70 percent instead of 90.
  const panelWidth = Math.trunc(width * (width > height ? 0.7 : 0.9)) - Math.round(positionModal.width);
  const close = () => setOpen(false);

  function choose(account: LinkedAccountEntry) {
    // Entries are still there while the strip slides out, and a late press on one must not choose
    // again.
    if (open) handleSelectAccount(account);
    close();
  }

  // The panel claims touches that no entry takes and closes on their release, so its empty part
  // works like the backdrop.
  return (
    <ModalLayer givesWay label={t('MSG_cuentas_vinculadas')} onClose={close}>
      <Backdrop darkness={0} progress={progress} onPress={close} />
      <Animated.View
        testID="sliding"
        onStartShouldSetResponder={() => true}
        onResponderRelease={close}
        style={[styles.panel, { top, left: DOCK_WIDTH + left, width: panelWidth, transform: [{ translateY }] }]}
      >
        <ScrollView horizontal showsHorizontalScrollIndicator={false}>
          {accounts.map((account) => (
            <Touchable
              key={account.idPersona}
              label={[bestUserName(account), account.entorno].filter(Boolean).join(', ')}
              onPress={() => choose(account)}
              style={styles.entry}
            >
              <PersonPicture person={account} size={43} />
              <Text {...oneLine} style={[styles.text, styles.name]}>
                {bestUserName(account)}
              </Text>
              <Text {...oneLine} style={styles.text}>
                {account.entorno}
              </Text>
            </Touchable>
          ))}
        </ScrollView>
      </Animated.View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    height: HEIGHT,
    overflow: 'hidden',
    borderBottomRightRadius: 12,
    // Nearly opaque: the home's mood card lies right under it.
    backgroundColor: `${AppColors.secondary}FA`,
  },
  entry: { alignItems: 'center', width: 115, paddingHorizontal: 4 },
  text: { fontSize: 11, lineHeight: 14, color: AppColors.white },
  name: { marginTop: isIOS ? 5 : 2, fontSize: 12, fontWeight: '500' },
});
