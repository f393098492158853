/*
 * Lays out the parts from which screens are built: search bars, list rows, footers, notices and
 * empty states, each in several variants. Nearly all of it is fixed. The only state is the search
 * text, which the second bar both shows and sets, and most handlers are one function that does
 * nothing.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Switch } from '@/components/ui/controls/Switch';
import { Icon } from '@/components/ui/icons/Icon';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { LoadingMore } from '@/components/ui/screen/LoadingMore';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { AppColors } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

/**
 * Serves as title and subtitle of the same row, beside an icon and a badge, where a text of this
 * length has the least room.
 */
const LONG = 'Seguimiento trimestral de la implantación en las delegaciones del norte';
/**
 * For props whose presence may matter to a component though the press has no effect here. Being
 * outside the component, it remains the same function from one render to the next.
 */
const nothing = () => {};

export default function ScreenParts() {
  // Only the second search bar receives this text and changes it. The first has no `searchText`,
  // and what it reports is dropped.
  const [search, setSearch] = useState('ventas');
  // One element serves three rows. A React element is only a description, so each place where it
  // stands gets an icon of its own.
  const icon = <Icon name="users" size={24} color={AppColors.primary} />;
  // The footers differ in one respect each: a plain pair of buttons, a component on the left with
  // the confirm button disabled, long texts with the confirm button busy, and children in place of
  // the text props.
  return (
    <>
      <Specimen title="Search bar">
        <SearchQuelva handleSearch={nothing} hideSearchBorders />
        <SearchQuelva handleSearch={setSearch} searchText={search} />
      </Specimen>
      <Specimen title="List rows and the two list ends">
        <ListRow left={icon} title="Equipo de ventas" subtitle="12 personas" chevron onPress={nothing} />
        <SeparatorItem />
        <ListRow
          left={icon}
          title={LONG}
          subtitle={LONG}
          right={<Badge value={3} style={styles.centred} />}
          onPress={nothing}
        />
        <SeparatorItem />
        <ListRow title="Avisos por correo" accessory={<Switch label="Avisos por correo" value />} />
        <SeparatorItem size={3} />
        <ListRow left={icon} title="Sin permiso" disabled onPress={nothing} />
        <LoadingMore />
        <ListFinalMark />
      </Specimen>
      <Specimen title="Footer bars">
        <FooterScreen cancelBtnText="Cancelar" confirmBtnText="Guardar" />
        <FooterScreen
          leftComponent={<CheckBox label="Firmar todas las páginas" />}
          confirmBtnText="Firmar"
          confirmBtnDisabled
        />
        <FooterScreen
          cancelBtnText="Descartar todos los cambios"
          confirmBtnText="Guardar y seguir editando"
          confirmBtnBusy
        />
        <FooterScreen>
          <Button type="clear" icon="plus" title="Adjuntar" />
        </FooterScreen>
      </Specimen>

      <Specimen title="Notice">
        <InfoTextBox
          title="Horario de trabajo"
          message="Fuera de tu horario no recibirás avisos, salvo los urgentes."
        />
      </Specimen>
      <Specimen title="Empty and failed">
        <EmptyState icon="bell" title="No tienes avisos" />
        <EmptyState
          icon="triangle-exclamation"
          title="No se ha podido cargar"
          message="Comprueba tu conexión y vuelve a intentarlo en unos momentos."
          action={{ label: 'Volver a intentar', onPress: nothing }}
        />

        <FailureNotice text="No se han podido guardar los cambios. Comprueba tu conexión y vuelve a intentarlo." />
      </Specimen>
    </>
  );
}

/**
 * Overrides, for the badge alone, the cross-axis alignment that its parent sets for its children.
 */
const styles = StyleSheet.create({
  centred: { alignSelf: 'center' },
});
