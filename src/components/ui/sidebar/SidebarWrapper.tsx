import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Drawer } from '../drawer/Drawer';
import { AppStyles } from '../theme';

interface Props {
  open?: boolean;
  /** Called each time the panel closes, whatever closed it. The screen then sets its `open` to false. */
  closeDrawer: () => void;
  sidebarContent: ReactNode;
  children: ReactNode;
}

/** The right-hand panel of a screen, for its filters, orders and further actions. */
export function SidebarWrapper({ open = false, closeDrawer, sidebarContent, children }: Props) {
  // The person closes the panel first, and the screen learns of it afterwards.
  const [dismissed, setDismissed] = useState(false);
  if (dismissed && !open) setDismissed(false);

  // At once, not when it has slid away: a press on the screen's button must open it again meanwhile.
  const shown = open && !dismissed;
  const wasShown = useRef(shown);
  const tell = useEffectEvent(closeDrawer);
  useEffect(() => {
    if (wasShown.current && !shown) tell();
    wasShown.current = shown;
  }, [shown]);

  // Nobody wants it open on the return from a screen that one of its rows has opened.
  const navigation = useContext(NavigationContext);
  useEffect(() => navigation?.addListener('blur', () => setDismissed(true)), [navigation]);

  return (
    <Drawer
      side="right"
      width={300}
      open={shown}
      onClose={() => setDismissed(true)}
      panel={
        <View role="complementary" style={[AppStyles.sidebarContent, styles.panel]}>
          {sidebarContent}
        </View>
      }
    >
      {children}
    </Drawer>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1 } });
