/*
 * Creates a group chat or, when the route asks for it, a diffusion chat; the two differ in their
 * texts and in the chat type sent. The shared hook supplies the user, the people, the motive field
 * and the footer. The selector and the tiles both change one list of participants, from which the
 * count, the tiles and the ids to send are drawn. The footer gets those fields once the name and
 * the participants are there.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { InputForm } from '@/components/ui/form/InputForm';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { useHeader } from '@/components/ui/headers/useHeader';
import { FormPage } from '@/components/ui/screen/FormPage';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { chatType } from '../codes';
import { ChatUserAvatar } from '../components/ChatIcon';
import { useNewChat } from '../useNewChat';

/**
 * Zero has a sentence of its own, 1 takes the singular word and larger counts the plural. The user
 * is not counted, being absent from the participants.
 */
const countText = (count: number) =>
  count
    ? `${count} ${t(count === 1 ? 'MVL_participante' : 'MVL_participantes')}`
    : t('MVL_no_se_han_seleccionado_participantes');

export function NewGroupChat({ route }: ScreenProps<'newGroupChat'>) {
  // Without params, or with no type in them, the screen makes an ordinary group.
  const diffusion = route.params?.type === 'diffusion';
  const { me, persons, load, motiveField, footer } = useNewChat();
  const [nombre, setNombre] = useState('');
  // Holds the records themselves. A tile removes its person by identity, and the selector starts
  // from this same array and replaces it as a whole with what it returns.
  const [participants, setParticipants] = useState<PersonRecord[]>([]);
  const [picking, setPicking] = useState(false);
  // The user is left out here because the id is added when the fields are built; offering it would
  // allow it twice. The list stays undefined until the people are loaded.
  const candidates = useMemo(() => persons?.filter(({ idPersona }) => idPersona !== me?.idPersona), [me, persons]);
  useHeader({ title: t(diffusion ? 'MSG_chat_de_difusion' : 'MSG_nuevo_grupo') });

  // The ids travel as one string with the user first: user 5 with participants 8 and 9 gives
  // "5,8,9". The object is built on each render, but it reaches the footer only with a name that
  // is more than spaces and at least one participant. Otherwise the footer gets undefined.
  const fields = {
    idsIntegrantes: [me, ...participants].map((person) => person?.idPersona).join(','),
    nombre,
    idTipoChat: diffusion ? chatType.diffusion : chatType.group,
  };
  return (
    <FormPage footer={footer(nombre.trim() && participants.length ? fields : undefined)}>
      <InfoTextBox
        message={t(
          diffusion
            ? 'MSG_utiliza_esta_opcion_para_crear_chats_grupales_de_solo_lectura'
            : 'MSG_utiliza_esta_opcion_para_crear_chats_grupales_y_poder_incluir_posteriormente_a_otras_personas',
        )}
      />
      <InputForm
        id="name"
        label={t('MSG_nombre_del_chat__MEETING')}
        placeholder={t('MSG_nombre_del_chat__MEETING')}
        value={nombre}
        onChangeText={(_, text) => setNombre(text)}
      />
      {motiveField}
      <ItemForm label={t('MVL_participantes')}>
        <Text style={styles.count}>{countText(participants.length)}</Text>
        <View style={styles.tiles}>
          {participants.map((person) => (
            <Touchable
              key={person.idPersona}
              label={`${t('MSG_eliminar')}: ${bestUserName(person)}`}
              onPress={() => setParticipants(participants.filter((other) => other !== person))}
              style={styles.tile}
            >
              <ChatUserAvatar currentUser={person} size={55} />
              <CircleIcon
                name="times"
                size={20}
                color={AppColors.white}
                backgroundColor={AppColors.error}
                style={styles.cross}
              />
              <Text numberOfLines={1} style={styles.name}>
                {bestUserName(person)}
              </Text>
            </Touchable>
          ))}
          <Touchable label={t('MVL_seleccionar_usuarios')} onPress={() => setPicking(true)} style={styles.tile}>
            <CircleIcon name="plus" size={57} color={AppColors.white} backgroundColor={AppColors.primary} />
          </Touchable>
        </View>
      </ItemForm>
      <UsersSelector
        modalVisible={picking}
        multiSelection
        title={t('MVL_seleccionar_usuarios')}
        data={candidates}
        load={load}
        selectedUsers={participants}
        onSelectItems={setParticipants}
        onCloseModal={() => setPicking(false)}
      />
    </FormPage>
  );
}

/**
 * The cross is placed absolutely inside its tile, so it lies over the avatar without moving it.
 * The name's greatest width equals the tile's, which makes a long name end within its own column.
 */
const styles = StyleSheet.create({
  count: { marginVertical: 8, color: AppColors.textSecondary },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: 8, paddingBottom: 12 },
  tile: { width: 80, alignItems: 'center' },
  cross: { position: 'absolute', top: 0, right: 8 },
  name: { maxWidth: 80, fontSize: 12, color: AppColors.textPrimary },
});
