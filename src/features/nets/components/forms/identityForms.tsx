/*
 * Lets a person add, remove and give pictures to the identities of a net draft. The list and the
 * text being typed both live in the draft, so they outlast these components and can be checked
 * before saving; the components report changes and keep only the duplicate warning. A new identity
 * gets a temporary negative id, which also tells the rows that it can't take a picture yet.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { IconButton } from '@/components/ui/controls/IconButton';
import { InputForm } from '@/components/ui/form/InputForm';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { pickFiles } from '@/components/ui/outside/pickFiles';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { identityName } from '../../packedTexts';
import type { IdentityRecord } from '../../records';
import { ColumnWrapper, FormHeading } from './formParts';
import type { FormProps, NetDraft } from './netDraft';

type Identities = Pick<NetDraft, 'identities' | 'newIdentity'>;
type Props = FormProps<Identities>;

/**
 * The limit itself is already too large: a picture must stay below 1,000,000 bytes.
 */
const MAX_PICTURE_BYTES = 1_000_000;

/** Asked before a net is saved without the identity that is still being typed. */
export const mayLeaveOut = async ({ newIdentity }: Identities) =>
  !newIdentity.trim() ||
  confirm(t('MSG_atencion'), t('MVL_ha_escrito_una_identidad_que_todavia_no_ha_anadido'), {
    acceptText: t('MSG_continuar'),
  });

/**
 * onAdd decides where the new identity goes in the draft, so the same input can serve forms that
 * keep their list differently.
 */
export function IdentityInput({
  draft: { identities, newIdentity: text },
  change,
  onAdd,
}: Props & { onAdd: (identity: IdentityRecord) => Partial<Identities> }) {
  const [isTaken, setIsTaken] = useState(false);

  function add() {
    // The name is compared and stored in the form that identityName returns, not as typed. An
    // empty result adds nothing and shows no error.
    const nombre = identityName(text);
    if (!nombre) return;
    if (identities.some((other) => other.nombre === nombre)) return setIsTaken(true);
    // Takes the lowest id, or 0 if that is lower, and goes one below. An empty list or ids 7 and
    // 12 give -1; with -1 already there the next is -2. Temporary ids therefore never clash with
    // each other or with the positive ones, and can serve as row keys.
    const idIdentidad = Math.min(0, ...identities.map((identity) => identity.idIdentidad)) - 1;
    // The addition and the emptied input go out in one change, so the draft is not seen with the
    // name in both places.
    change({ ...onAdd({ idIdentidad, nombre }), newIdentity: '' });
  }

  return (
    <View style={styles.input}>
      <View style={styles.grows}>
        <InputForm
          id="identity"
          label={t('MSG_nueva_identidad')}
          placeholder={t('MSG_nueva_identidad')}
          value={text}
          errorMessage={isTaken && t('MSG_ya_existe_esta_identidad')}
          onChangeText={(_, typed) => {
            change({ newIdentity: typed });
            // The warning was about the former text, so any typing clears it.
            setIsTaken(false);
          }}
          submitBehavior="submit"
          onSubmitEditing={add}
        />
      </View>
      <Button type="clear" icon="plus" title={t('MSG_anadir')} onPress={add} style={styles.add} />
    </View>
  );
}

export function IdentityRows({ draft: { identities }, change, canEdit }: Props) {
  async function choosePicture(identity: IdentityRecord) {
    // Only the first picked file is used. base64 is asked for because the picture is kept inside
    // the identity as text.
    const [picked] = await pickFiles({ pickOnlyPhotos: true, includeBase64: true, cameraLimits: { maxSize: 800 } });
    if (!picked?.base64) return;
    // When the file size is unknown it is worked out from the text, as four base64 characters
    // carry three bytes: 1,400,000 characters make 1,050,000 bytes, which is refused.
    if ((picked.fileSize ?? picked.base64.length * 0.75) >= MAX_PICTURE_BYTES) {
      return void showAlert(t('MSG_atencion'), `${t('MSG_el_tamano_de_la_imagen_es_demasiado_grande')} (Max. 1MB)`);
    }
    const imagen = `data:image/jpeg;base64,${picked.base64}`;
    // The identity is replaced by a copy that has the picture, while the others keep their
    // objects. Rows are matched by reference here and in the delete button, so an identity must
    // not be copied between drawing and pressing.
    change({ identities: identities.map((other) => (other === identity ? { ...other, imagen } : other)) });
  }

  const button = (label: string, name: GlyphName, color: string, onPress: () => void) => (
    <IconButton icon={name} color={color} label={label} onPress={onPress} />
  );

  // The picture button needs a positive id, which an identity has only once it is saved. Deleting
  // works for both kinds, as it just takes the row out of the draft.
  return identities.map((identity) => (
    <View key={identity.idIdentidad} style={styles.row}>
      <IdentityIcon urlImageIdentity={identity.imagen} size={36} />
      <Text numberOfLines={1} style={[styles.grows, styles.name]}>
        {identity.nombre}
      </Text>
      {canEdit &&
        identity.idIdentidad > 0 &&
        button(`${t('MSG_seleccionar_imagen')}: ${identity.nombre}`, 'image', AppColors.primary, () =>
          choosePicture(identity),
        )}
      {canEdit &&
        button(`${t('MSG_eliminar')}: ${identity.nombre}`, 'trash-can', AppColors.error, () =>
          change({ identities: identities.filter((other) => other !== identity) }),
        )}
    </View>
  ));
}

export function NetIdentitiesForm(props: Props) {
  // New identities go to the front, so they appear right below the input. The text for an empty
  // list is shown to readers only, since an editor already has the input.
  const { draft, canEdit } = props;
  return (
    <ColumnWrapper>
      {canEdit && <IdentityInput {...props} onAdd={(added) => ({ identities: [added, ...draft.identities] })} />}
      <FormHeading text={t('MSG_identidades')} />
      <IdentityRows {...props} />
      {!canEdit && draft.identities.length === 0 && <Text style={styles.none}>{t('MSG_sin_identidades')}</Text>}
    </ColumnWrapper>
  );
}

const styles = StyleSheet.create({
  input: { flexDirection: 'row', alignItems: 'flex-start' },
  add: { marginTop: 22, paddingHorizontal: 8 },
  grows: { flex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 56,
    marginHorizontal: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  name: { marginLeft: 12, fontSize: 16, color: AppColors.textPrimary },
  none: { marginHorizontal: 10, fontSize: 15, color: AppColors.closeIconColor },
});
