import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Input } from '@/components/ui/controls/Input';
import { Carousel } from '@/components/ui/pager/Carousel';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { ListRow } from '@/components/ui/screen/ListRow';
import { Specimen } from '../Specimen';

const ROWS = Array.from({ length: 30 }, (_, index) => `Fila ${index + 1}`);
const TABS = ['Resumen', 'Datos', 'Lista', 'Ficheros', 'Conversación'];

export default function Pager() {
  const [view, setView] = useState('Datos');
  const [locked, setLocked] = useState(false);
  const [summary, setSummary] = useState(false);
  const [file, setFile] = useState(2);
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
    <>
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
      <Specimen title="Carousel" style={styles.carousel}>
        <Carousel initialPage={2} onPageChange={setFile}>
          {['Acta', 'Plano', 'Oferta', 'Factura'].map((name) => (
            <EmptyState key={name} icon="file-lines" title={name} message={`Current page: ${file}`} />
          ))}
        </Carousel>
      </Specimen>
    </>
  );
}

const styles = StyleSheet.create({ tabs: { height: 420 }, carousel: { height: 310 }, input: { margin: 16 } });
