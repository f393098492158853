/*
 * Shows swipeable rows and a list reordered by dragging, with a line at the top that prints the
 * events so far. Presses and swipes add to that line through handlers made by log, while a drag
 * replaces the order held in groups. The panels revealed by swiping are built once per render and
 * shared between rows.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DragList } from '@/components/ui/gestures/DragList';
import { SwipeRow } from '@/components/ui/gestures/SwipeRow';
import { Icon } from '@/components/ui/icons/Icon';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

const GROUPS = ['General', 'Ventas', 'Compras', 'Almacén', 'Calidad', 'Obras', 'Personal', 'Legal', 'Prensa', 'Taller'];

export default function Gestures() {
  const [events, setEvents] = useState<string[]>([]);
  // The order lives in state, and onReorder stores the whole new array. Names double as keys, so
  // they must stay distinct.
  const [groups, setGroups] = useState(GROUPS);
  // Calling log only builds a handler; the event is added when that handler runs. This is why
  // log('pressed') can stand directly in onPress.
  const log = (event: string) => () => setEvents([...events, event]);
  const remove = (
    <Touchable label="Eliminar" onPress={log('deleted')} style={[styles.panel, styles.remove]}>
      <Icon name="trash-can" size={24} color={AppColors.white} />
    </Touchable>
  );
  // Unlike the delete panel, this one has nothing to press: its row reports 'replied' through
  // onOpen when the swipe opens it.
  const reply = (
    <View style={styles.panel}>
      <Icon name="reply" solid size={22} color={AppColors.darkGray} />
    </View>
  );
  return (
    <>
      <ListRow title={`Events: ${events.join(' ') || 'none'}`} />
      <Specimen title="Swipe rows">
        <SwipeRow left={remove} right={remove}>
          <ListRow title="Un aviso" subtitle="Opens to either side" onPress={log('pressed')} />
        </SwipeRow>
        <SwipeRow left={reply} panelWidth={90} springBack onOpen={log('replied')}>
          <ListRow title="Un mensaje" subtitle="Swipes right to reply" onPress={log('pressed')} />
        </SwipeRow>
        <SwipeRow left={remove} right={remove} disabled>
          <ListRow title="Una invitación" subtitle="Cannot be swiped" />
        </SwipeRow>
      </Specimen>
      <Specimen title="Hold and drag" style={styles.list}>
        <DragList
          data={groups}
          keyOf={(name) => name}
          canDrag={(name) => name !== 'General'}
          onReorder={({ data }) => setGroups(data)}
          footer={<ListFinalMark />}
          renderItem={(name) => (
            <ListRow
              title={name}
              subtitle={name === 'Compras' && 'A taller row'}
              right={name !== 'General' && <Icon name="grip-vertical" solid size={20} color={AppColors.secondary} />}
              onPress={log('pressed')}
            />
          )}
        />
      </Specimen>
    </>
  );
}

/**
 * The list gets a fixed height of 400, which bounds the area its ten rows have, while flex: 1 lets
 * a panel fill the space its row gives it.
 */
const styles = StyleSheet.create({
  panel: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  remove: { backgroundColor: AppColors.notificationDelete },
  list: { height: 400 },
});
