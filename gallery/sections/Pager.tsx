/*
 * Shows tabbed pages with a footer whose two checkboxes lock the pager and add a first page. The
 * active page is held as an id and passed down, and the pager reports changes back through
 * onChangeView.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Input } from '@/components/ui/controls/Input';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { ListRow } from '@/components/ui/screen/ListRow';
import { Specimen } from '../Specimen';

/**
 * Thirty rows named Fila 1 to Fila 30, each title also serving as its key.
 */
const ROWS = Array.from({ length: 30 }, (_, index) => `Fila ${index + 1}`);
const TABS = ['Resumen', 'Datos', 'Lista', 'Ficheros', 'Conversación'];

export default function Pager() {
  const [view, setView] = useState('Datos');
  const [locked, setLocked] = useState(false);
  const [summary, setSummary] = useState(false);

  // Without the summary the slice starts at 1 and leaves four pages, Datos first. With it there
  // are five and Datos moves from index 0 to 1, yet stays active because view holds its id.
  const pages = TABS.slice(summary ? 0 : 1).map((id) => ({
    id,
    text: id,
    hasNotification: id === 'Lista',
    content: (
      <ScrollView>
        <Input label={`Nota de ${id}`} containerStyle={styles.input} />
        {ROWS.map((title) => (
          <ListRow key={title} title={title} />
        ))}
      </ScrollView>
    ),
  }));
  return (
    <Specimen title="Tabs, pages and a footer" style={styles.tabs}>
      <TabbedPages
        pages={pages}
        activeView={view}
        onChangeView={setView}
        locked={locked}
        footer={
          <FooterScreen
            leftComponent={<CheckBox label="Locked" checked={locked} onChange={setLocked} />}
            cancelComponent={<CheckBox label="Summary" checked={summary} onChange={setSummary} />}
            confirmBtnText="Guardar"
          />
        }
      />
    </Specimen>
  );
}

const styles = StyleSheet.create({ tabs: { height: 420 }, input: { margin: 16 } });
