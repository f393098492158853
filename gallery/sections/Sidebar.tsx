/*
 * Puts a sidebar with many kinds of item inside a second, narrow drawer, and shows what was chosen
 * and how often closing was requested. The header icon flips the sidebar, an item sets the choice
 * and closes it, and the wrapper's own request goes through a handler that also counts. The outer
 * drawer depends only on the checkbox.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Drawer } from '@/components/ui/drawer/Drawer';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { SidebarIcon } from '@/components/ui/headers/SidebarIcon';
import { ListRow } from '@/components/ui/screen/ListRow';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarItemSwitch } from '@/components/ui/sidebar/SidebarItemSwitch';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors, AppStyles } from '@/components/ui/theme';

const nothing = () => {};

export default function Sidebar() {
  const [open, setOpen] = useState(false);
  const [closings, setClosings] = useState(0);
  const [choice, setChoice] = useState('Todas');
  const [pending, setPending] = useState(true);
  const [dock, setDock] = useState(false);
  // Closes the sidebar without touching `closings`, so the count does not go up through this
  // function.
  const choose = (id: string) => {
    setChoice(id);
    setOpen(false);
  };
  // Name and id are the same string, and selection compares names. Names must therefore be unique:
  // two rows with one name would both appear selected.
  const row = (name: string) => ({ id: name, name, selected: choice === name, action: choose });
  // Built anew in each render, so that its rows carry the current choice. Rows with
  // `hasCheck={false}` still run `choose`, and the title below then shows their name. The
  // generated rows run from 'Etiqueta 1' to 'Etiqueta 12', as the index starts at 0, and make the
  // list long enough to scroll on a small screen.
  const content = (
    <ScrollView style={AppStyles.sidebarContent}>
      <SidebarItemHeader text="Mostrar" />
      <SidebarItem {...row('Todas')} />
      <SidebarItem {...row('Sin leer')} notifications={128} />
      <SidebarItemSwitch text="Solo pendientes" isActive={pending} handleToggle={setPending} />
      <SidebarItem {...row('Urgentes')} colorFlag={AppColors.warning} notifications={2} />
      <SidebarItem {...row('presupuestos')} isSharedTag colorTag={AppColors.darkGray} notifications={14} />
      <SidebarItemHeader text="Grupos y calendarios de la delegación del norte" iconName="cog" action={nothing} />
      <SidebarItem {...row('Ventas')} color={AppColors.buttonGreen} openOptionsSelector={nothing} notifications={3} />
      <SidebarItem
        {...row('Compras')}
        color={AppColors.buttonPurple}
        openOptionsSelector={nothing}
        notifications={9}
        muted
      />
      <SidebarItem
        {...row('Vacaciones y ausencias de todo el equipo')}
        color={AppColors.eventDefault}
        editAction={nothing}
      />
      <SidebarItemHeader text="Acciones" />
      <SidebarItem {...row('Añadir un filtro')} hasCheck={false} iconName="filter" />
      <SidebarItem
        {...row('Formularios')}
        hasCheck={false}
        icon={{ type: 'quelva', name: 'glyph-quelva-formularios' }}
      />
      <SidebarItem {...row('Solo texto')} hasCheck={false} />
      {Array.from({ length: 12 }, (_, index) => `Etiqueta ${index + 1}`).map((name) => (
        <SidebarItem key={name} {...row(name)} />
      ))}
    </ScrollView>
  );
  // Handed to the wrapper as `closeDrawer`. If one dismissal called it again in a later render,
  // the count would rise by two, which makes repeated requests visible.
  const closed = () => {
    setOpen(false);
    setClosings(closings + 1);
  };
  // The header stands outside the wrapper but inside the outer drawer. Its icon changes `open`
  // directly, so closing by the icon does not pass through `closed` here.
  return (
    <Drawer side="left" width={55} open={dock} panel={<View testID="dock" style={styles.dock} />}>
      <HeaderModal title="Actividades" customRightBtn={<SidebarIcon onPress={() => setOpen(!open)} />} />
      <SidebarWrapper open={open} closeDrawer={closed} sidebarContent={content}>
        <ListRow title={`Chosen: ${choice}`} subtitle={`Closings: ${closings}`} />
        <CheckBox label="Standing dock" checked={dock} onChange={setDock} style={styles.toggle} />
      </SidebarWrapper>
    </Drawer>
  );
}

/**
 * The dock fills its panel, and its background is partly transparent, so whatever lies behind
 * shows through.
 */
const styles = StyleSheet.create({
  dock: { flex: 1, backgroundColor: 'rgba(23, 23, 23, 0.8)' },
  toggle: { alignSelf: 'center' },
});
