/*
 * Opens date, net and group, people and colour pickers from buttons and prints each answer through
 * tell. One state value says which modal is on show, so at most one is visible, whereas dates are
 * asked for through a promise. Chosen members and the colour are kept in state and passed back in
 * at the next opening. Breadcrumbs and a filter banner are shown as well.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { FilterInfo } from '@/components/ui/breadcrumb/FilterInfo';
import { Button } from '@/components/ui/controls/Button';
import { pickDate } from '@/components/ui/dates/pickDate';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { ColorPickerModal } from '@/containers/ColorPickerModal';
import { NetGroupSelect } from '@/containers/NetGroupSelect';
import type { ListedPerson } from '@/containers/picker/PersonRow';
import { UsersSelector } from '@/containers/UsersSelector';
import { sleep } from '@/core/utils/sleep';
import { t } from '@/i18n';
import { useAnswers } from '../Answers';
import { manyPeople, samplePicture } from '../manyEntries';
import { Specimen } from '../Specimen';

/**
 * Built once at module level, so the 5000 entries aren't made again on each render.
 */
const people = manyPeople(5000);
/**
 * The first entry isn't a person: it has -1 as its id and an icon of its own. Code that receives a
 * choice from this list has to tell it apart by that id.
 */
const recipients: ListedPerson[] = [
  { idPersona: -1, nombre: 'Send an e-mail', icon: { name: 'envelope' } },
  ...people.slice(0, 4),
];
const nets = [
  { idRed: 1, nombre: 'Dirección', favorita: true, urlImagen: samplePicture('#1479BB') },
  { idRed: 2, nombre: 'Logística', urlImagen: samplePicture('#44ADA1') },
  {
    idRed: 3,
    nombre: 'Comité de seguridad, salud y prevención de riesgos laborales',
    urlImagen: samplePicture('#f26522'),
  },
];
const groups = ['General', 'Almacén', 'Rutas'].map((nombre, index) => ({ idGrupo: index + 1, nombre }));
/**
 * Months count from zero in Date, so this is 18 March 2026 at 9:30, and the limits below run from
 * 10 March at 16:20 to 5 April at 8:00.
 */
const value = new Date(2026, 2, 18, 9, 30);
const limits = { minimum: new Date(2026, 2, 10, 16, 20), maximum: new Date(2026, 3, 5, 8, 0) };

/**
 * Plays the part of a slow check: the date is judged after 400 ms, and the promise gives true to
 * accept it or false to refuse it.
 */
async function refuseWeekends(date: Date) {
  await sleep(400);
  // getDay gives 0 for Sunday and 6 for Saturday, and both leave 0 when divided by 6. Wednesday,
  // 3, leaves 3 and is accepted.
  const accepted = date.getDay() % 6 !== 0;
  // The alert isn't awaited, so the refusal is returned without waiting for it to be dismissed.
  if (!accepted) void showAlert('Closed at weekends');
  return accepted;
}

export default function Pickers() {
  const { tell, answers } = useAnswers();
  // 'idRed' and 'idGrupo' are two steps of one modal and match its keyData; the other values each
  // stand for a modal of their own.
  const [open, setOpen] = useState<'idRed' | 'idGrupo' | 'one' | 'several' | 'colour'>();
  const [members, setMembers] = useState<ListedPerson[]>([{ idPersona: 3 }, { idPersona: 9999 }]);
  const [colour, setColour] = useState('#1479BB');
  const close = () => setOpen(undefined);
  // Returns the press handler instead of asking at once. Taking the parameter type from pickDate
  // keeps requests in step with its signature.
  const askDate = (request: Parameters<typeof pickDate>[0]) => async () => {
    const date = await pickDate(request);
    // A missing date is passed to tell as it is, since formatting undefined with dayjs would print
    // the current time.
    tell(date && dayjs(date).format('YYYY-MM-DD HH:mm'));
  };

  return (
    <>
      <Specimen title="Nets, groups, people and colours" row>
        <Button title="Net and group" onPress={() => setOpen('idRed')} />
        <Button title="One person" onPress={() => setOpen('one')} />
        <Button title="Several people" onPress={() => setOpen('several')} />
        <Button title="Colour" onPress={() => setOpen('colour')} />
      </Specimen>
      <Specimen title="Dates" row>
        <Button title="Date" onPress={askDate({ value })} />
        <Button title="Date with limits" onPress={askDate({ value, ...limits })} />
        <Button title="Time" onPress={askDate({ mode: 'time', value })} />
        <Button title="Date and time" onPress={askDate({ mode: 'datetime', value, ...limits })} />
        <Button title="Date for the server" onPress={askDate({ value, accept: refuseWeekends })} />
      </Specimen>
      <Specimen title="Breadcrumb: plain, and long with links">
        <Breadcrumb routes={['Redes', 'Logística', 'Almacén']} />
        <Breadcrumb
          routes={['Redes', 'Logística', 'Almacén', 'Albaranes', 'Proveedores', '2026', 'Diciembre']}
          navigation={{ getState: () => undefined }}
        />
      </Specimen>
      <Specimen title="Filter banner">
        <FilterInfo text={t('MVL_hay_filtros_aplicados')} />
      </Specimen>
      {answers}

      <NetGroupSelect<{ nombre: string }>
        modalVisible={open === 'idRed' || open === 'idGrupo'}
        title={t(open === 'idRed' ? 'MSG_seleccionar_red' : 'MSG_seleccionar_grupo')}
        keyData={open === 'idRed' ? 'idRed' : 'idGrupo'}
        data={open === 'idRed' ? nets : groups}
        onCloseModal={close}
        onSelectItem={({ data, keyData }) => {
          tell(`${keyData} ${data.nombre}`);
          // Choosing a net moves on to the groups, and the modal stays visible because its
          // condition holds for both steps. Choosing a group sets undefined and closes it.
          setOpen(keyData === 'idRed' ? 'idGrupo' : undefined);
        }}
      />
      <UsersSelector
        modalVisible={open === 'one'}
        title={t('MSG_seleccionar_persona')}
        data={recipients}
        onCloseModal={close}
        onSelectItem={({ data }) => {
          tell(data.idPersona);
          close();
        }}
      />
      <UsersSelector
        multiSelection
        modalVisible={open === 'several'}
        title={t('MVL_seleccionar_usuarios')}
        data={people}
        selectedUsers={members}
        onCloseModal={close}
        onSelectItems={(chosen, listed) => {
          // The ids are joined by commas inside the template, so choosing 3 and 7 out of 5000
          // listed reads "3,7 of 5000".
          tell(`${chosen.map((person) => person.idPersona)} of ${listed.length}`);
          // Only the selection is stored here; open is cleared through onCloseModal, unlike the
          // single-person picker, which calls close itself.
          setMembers(chosen);
        }}
      />
      <ColorPickerModal
        modalVisible={open === 'colour'}
        color={colour}
        onCloseModal={close}
        onSelectItem={(chosen) => {
          tell(chosen);
          setColour(chosen);
        }}
      />
    </>
  );
}
