/*
 * Lists the contacts who can be called about one activity, or about a comment of it, and hands the
 * pressed one to `callAbout`. The subject from the route drives everything: `useLoad` fetches the
 * contacts for it, and the selector reads them from the phone slice under the key made of that
 * same subject. Until the slice has an entry for that key, `NotLoaded` stands in for the list.
 * While the screen is mounted, each return of the app to the foreground rereads the activity.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { rereadActivity } from '@/features/activities/actions/reads';
import { t } from '@/i18n';
import { appState } from '@/platform/appState';
import { getContactsCanCall } from '../actions';
import { callAbout } from '../openPhoneApp';
import { contactsKey } from '../phoneSlice';
import type { CallSubject, PhoneContactRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    contactsCanCall: CallSubject;
  }
}

export function ContactsCanCall({ route }: ScreenProps<'contactsCanCall'>) {
  const { idActividad, idComentario } = route.params;
  // A new object at every render, which is why the effect below depends on `idActividad` alone:
  // with `subject` among its dependencies it would subscribe anew each time.
  const subject = { idActividad, idComentario };
  const dispatch = useAppDispatch();
  const load = useLoad(getContactsCanCall, subject);
  // Undefined means that nothing is stored for this subject yet. An empty array is a stored
  // answer, and gives a list with just its header row and final mark.
  const contacts = useAppSelector(({ phone }) => phone.contacts[contactsKey(subject)]);

  // A call made in the phone app has joined the activity's history.
  useEffect(
    () => appState.subscribe((state) => state === 'active' && dispatch(rereadActivity(idActividad))),
    [dispatch, idActividad],
  );

  if (!contacts) return <NotLoaded load={load} icon="phone" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;

  const row = (contact: PhoneContactRecord, left = <PersonAvatar person={contact} size={40} statusSize={12} />) => (
    <ListRow
      left={left}
      title={`${contact.nombre ?? ''} ${contact.apellidos ?? ''}`.trim()}
      subtitle={contact.contacto}
      right={
        <CircleIcon
          name="phone"
          solid
          size={40}
          glyphSize={20}
          color={AppColors.white}
          backgroundColor={AppColors.buttonGreen}
        />
      }
      onPress={() => callAbout(subject, contact)}
      style={styles.row}
    />
  );
  // The index keeps the keys distinct when one `idPersona` stands in the list more than once.
  return (
    <List
      data={contacts}
      keyExtractor={({ idPersona }, index) => `${idPersona}:${index}`}
      renderItem={({ item }) => row(item)}
      ListHeaderComponent={row(
        { nombre: t('MSG_abrir_quelva_phone') },
        <Icon name="grid" size={30} color={AppColors.primary} style={styles.keypad} />,
      )}
      ListFooterComponent={ListFinalMark}
    />
  );
}

const styles = StyleSheet.create({
  row: { borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  keypad: { width: 44, textAlign: 'center' },
});
