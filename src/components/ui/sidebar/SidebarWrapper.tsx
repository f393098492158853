import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Drawer } from '../drawer/Drawer';
import { AppColors } from '../theme';

interface Props {
  open?: boolean;
  /** Called each time the panel has closed, whatever closed it. The screen then sets its `open` to false. */
  closeDrawer: () => void;
  sidebarContent: ReactNode;
  children: ReactNode;
}

/** The right-hand panel of a screen, for its filters, orders and further actions. */
export function SidebarWrapper({ open = false, closeDrawer, sidebarContent, children }: Props) {
  // The person closes the panel first, and the screen learns of it afterwards.
  const [dismissed, setDismissed] = useState(false);
  if (dismissed && !open) setDismissed(false);

  // Nobody wants it open on the return from a screen that one of its rows has opened.
  const navigation = useContext(NavigationContext);
  useEffect(() => navigation?.addListener('blur', () => setDismissed(true)), [navigation]);

  return (
    <Drawer
      side="right"
      width={300}
      open={open && !dismissed}
      onClose={() => setDismissed(true)}
      onClosed={closeDrawer}
      panel={
        <View role="complementary" style={styles.panel}>
          {sidebarContent}
        </View>
      }
    >
      {children}
    </Drawer>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: AppColors.white } });
