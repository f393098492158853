/*
 * Keeps the choice of signer, the country code and the typed contact data, and returns them as
 * ready-made fields together with a `Signer`. People and phone codes are requested here but read
 * from the store, while the two loads themselves serve the hint on top. The signer is worked out
 * anew at each render and stays undefined while something is missing, so a caller can use its
 * presence as the sign that the fields are complete.
 */
import { useMemo, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import type { ListedPerson } from '@/containers/picker/PersonRow';
import { UsersSelector } from '@/containers/UsersSelector';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { getPhoneCodes } from '@/features/entities/actions';
import type { PhoneCodeRecord } from '@/features/entities/records';
import { getUsersInNetGroupToChat } from '@/features/people/actions/users';
import { t } from '@/i18n';
import type { Signer } from '../../records';

/** The id of a signer who is known only by name and address. */
export const OUTSIDER = -1;

/** The fields that say who draws the signature, and that signer once nothing is missing. */
export function useSignerFields() {
  // The array is rebuilt at each render, but the two hooks inside it run in a fixed order, as
  // React requires.
  const loads = [useLoad(getPhoneCodes), useLoad(getUsersInNetGroupToChat)];
  const me = useMe();
  const users = useAppSelector((state) => state.users.users);
  const codes = useAppSelector(({ entities }) => entities.phoneCodes) ?? [];
  // The outsider's entry comes first and does not depend on the store, so it can be chosen even
  // while `users` is still missing.
  const offered = useMemo(
    (): ListedPerson[] => [
      { idPersona: OUTSIDER, nombre: t('MSG_enviar_un_email'), icon: { type: 'FontAwesome6Pro', name: 'at' } },
      ...(users ?? []),
    ],
    [users],
  );

  const [isChoosing, setIsChoosing] = useState(false);
  const [person, setPerson] = useState<ListedPerson | null>();
  const [chosenCode, setChosenCode] = useState<PhoneCodeRecord>();
  const [typed, setTyped] = useState({ name: '', email: '', phone: '' });
  // The ids of the inputs double as keys of `typed`: the field with id "phone" writes
  // `typed.phone`. Renaming one without the other would store the text where nothing reads it.
  const type = (id: keyof typeof typed, text: string) => setTyped({ ...typed, [id]: text });
  // A single code needs no choice: with one in the store it is taken at once, with two or more it
  // stays undefined until one is chosen. An explicit choice goes first.
  const code = chosenCode ?? (codes.length === 1 ? codes[0] : undefined);
  const isOutsider = person?.idPersona === OUTSIDER;

  // Each option carries its whole record, so the answer needs no second lookup by id. When nothing
  // is chosen, the earlier code stays.
  async function chooseCode() {
    const options = codes.map((one) => ({ id: one.idCodigoPais, name: `${one.codigo} - ${one.nombre}`, code: one }));
    const chosen = await chooseOption(options);
    if (chosen) setChosenCode(chosen.code);
  }

  // Name and email are required of an outsider alone. They stay in `typed` when a person of the
  // platform is chosen afterwards, so they are blanked here: person 12 goes out with two empty
  // strings, whatever was typed before. The phone and the code are needed in both cases.
  const signer: Signer | undefined =
    person && code && typed.phone && (!isOutsider || (typed.name && typed.email))
      ? {
          idPersonaQueFirma: Number(person.idPersona),
          nombrePersonaQueFirma: isOutsider ? typed.name : '',
          emailPersonaQueFirma: isOutsider ? typed.email.trim().toLowerCase() : '',
          idCodigoPais: code.idCodigoPais,
          telefono: typed.phone,
        }
      : undefined;

  // This is an element and not a component defined inside the hook; such a component would be a
  // new type at each render, and its inputs would lose their focus while typing.
  const fields = (
    <>
      <LoadHint loads={loads} />
      <SelectForm
        id="signer"
        label={t('MSG_enviar_a_DOSPUNTOS')}
        selectedItemValue={person && bestUserName(person)}
        handleOpenSelect={() => setIsChoosing(true)}
      />
      <Button type="clear" title={t('MSG_firmarlo_yo_mismo')} onPress={() => setPerson(me)} style={styles.myself} />
      {isOutsider && (
        <>
          <InputForm
            id="name"
            label={t('MSG_nombre')}
            placeholder={t('MSG_nombre_usuario_email')}
            value={typed.name}
            onChangeText={type}
          />
          <InputForm
            id="email"
            label={t('MSG_email')}
            placeholder={t('MSG_introduce_un_email_valido')}
            inputMode="email"
            autoCapitalize="none"
            autoCorrect={false}
            value={typed.email}
            onChangeText={type}
          />
        </>
      )}
      <SelectForm id="code" label={t('MSG_ext_pais')} selectedItemValue={code?.codigo} handleOpenSelect={chooseCode} />
      <InputForm
        id="phone"
        label={t('MSG_num_de_telefono_de_verificacion_de_la_firma')}
        placeholder={t('MSG_telefono')}
        inputMode="tel"
        value={typed.phone}
        onChangeText={type}
      />
      <UsersSelector
        modalVisible={isChoosing}
        title={t('MSG_enviar_a_DOSPUNTOS')}
        data={offered}
        onCloseModal={() => setIsChoosing(false)}
        onSelectItem={({ data }) => {
          // The outsider's entry arrives here like any other person; its id of -1 is what makes
          // the name and email fields appear.
          setPerson(data);
          setIsChoosing(false);
        }}
      />
    </>
  );
  return { fields, signer };
}

const styles = StyleSheet.create({ myself: { alignSelf: 'flex-end', marginTop: -8 } });
