/*
 * Starts a private chat with one person. The shared hook supplies the user, the people, the motive
 * field and the footer; this screen adds the choice of the person and hands the footer the chat to
 * create, or undefined while nobody is chosen. The selector hands back a record, which is kept
 * whole because the form shows its name.
 */
import { useMemo, useState } from 'react';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { FormPage } from '@/components/ui/screen/FormPage';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { privateChatBetween } from '../actions/chats';
import { useNewChat } from '../useNewChat';

export function NewChat() {
  const { me, persons, load, motiveField, footer } = useNewChat();
  const chats = useAppSelector((state) => state.chats.chats);
  const [chosen, setChosen] = useState<PersonRecord>();
  const [picking, setPicking] = useState(false);
  // Leaves out the user and everybody who already has a private chat with them. With user 5 and a
  // private chat with 8, people 5, 8 and 9 leave 9. While the people are not loaded the result
  // stays undefined, not an empty list.
  const candidates = useMemo(() => {
    const taken = new Set([me?.idPersona, ...(chats ?? []).map((chat) => chat.integranteChatPrivadoMovil?.idPersona)]);
    return persons?.filter(({ idPersona }) => !taken.has(idPersona));
  }, [me, chats, persons]);

  return (
    <FormPage footer={footer(chosen && privateChatBetween(me?.idPersona, chosen.idPersona))}>
      <InfoTextBox message={t('MSG_utiliza_esta_opcion_para_mantener_conversaciones_personales')} />
      {motiveField}
      <SelectForm
        id="person"
        label={t('MSG_seleccionar_persona')}
        selectedItemValue={chosen && bestUserName(chosen)}
        handleOpenSelect={() => setPicking(true)}
      />
      <UsersSelector
        modalVisible={picking}
        title={t('MSG_seleccionar_persona')}
        data={candidates}
        load={load}
        onSelectItem={({ data }) => {
          setChosen(data);
          setPicking(false);
        }}
        onCloseModal={() => setPicking(false)}
      />
    </FormPage>
  );
}
