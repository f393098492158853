/*
 * Creates a link to the entity given by the route, after the person picks one of the kinds that
 * `getTypeLinks` returned. The kind drives the rest: which text field appears, whether an
 * expiration can be chosen, which values `create` sends and where `created` goes afterwards.
 * `text` is one state with two uses, a public link's description or a shortcut's name, and starts
 * from the same default for both. A public link to a folder has to pass the password confirmation
 * before anything is sent.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import { linksTypes, typeEntities } from '@/components/ui/EntitiesUtils';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { replace } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { type TextKey, t } from '@/i18n';
import { createLink, getTypeLinks } from '../actions';
import { ExpirationSelect } from '../components/ExpirationSelect';
import { genIconName, genParams } from '../linkedEntity';
import type { ExpirationRecord, LinkRecord } from '../records';
import { tellAndClose } from '../tellAndClose';

/**
 * A kind needs an entry here to be offered by `chooseKind` and to enable the confirm button.
 * `field` labels the text input, and a kind without it, such as the private one, shows no input.
 */
const KINDS: Partial<Record<number, { name: TextKey; info: TextKey; field?: TextKey }>> = {
  [linksTypes.private]: { name: 'MVL_enlace_privado', info: 'MVL_enlace_privado_DESC' },
  [linksTypes.public]: {
    name: 'MVL_enlace_publico',
    info: 'MVL_enlace_publico_DESC',
    field: 'MSG_descripcion_del_enlace',
  },
  [linksTypes.desktopIcon]: {
    name: 'MVL_acceso_directo_al_escritorio_quelva',
    info: 'MVL_acceso_directo_al_escritorio_quelva_DESC',
    field: 'MSG_nombre_del_icono',
  },
};

/**
 * Passed to `confirmWithPassword` as its content, so it is read before the password is given.
 */
function PublicFolderWarning() {
  return (
    <View style={styles.warning}>
      <Icon name="triangle-exclamation" size={60} color={AppColors.error} />
      <Text style={styles.careful}>{t('MSG_cuidado_exclamacion')}</Text>
      <Text style={styles.paragraph}>{t('MSG_usted_esta_creando_un_enlace_publico_MESAGE')}</Text>
      <Text style={styles.paragraph}>
        {t('MSG_recuerde_que_siempre_podra_gestionar_sus_enlaces_publicos_visitando_su_perfil__configuracion__enlaces')}
      </Text>
    </View>
  );
}

export function NewLink({ route }: ScreenProps<'newLink'>) {
  const { entity, idEntity, idAction } = route.params;
  const load = useLoad(getTypeLinks, { idEntidad: idEntity, idRed: entity.red?.idRed, idGrupo: entity.grupo?.idGrupo });
  const { busy, submit } = useSubmit();
  // A net goes by its own name, or an empty text if it has none; other entities get a name built
  // from the entity and the action.
  const defaultName =
    idEntity === typeEntities.red
      ? (entity.nombre ?? '')
      : genIconName({ dato: entity, idAccion: idAction, idEntidad: idEntity });
  const [idTipoEnlace, setIdTipoEnlace] = useState(0);
  const [expiration, setExpiration] = useState<ExpirationRecord>();
  const [text, setText] = useState(defaultName);

  const typeLinks = load.data;
  // This return must stay below the hooks above it, because React needs them called in the same
  // order on each render.
  if (!typeLinks) return <NotLoaded load={load} icon="link" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  const kind = KINDS[idTipoEnlace];
  const isPublic = idTipoEnlace === linksTypes.public;

  async function chooseKind() {
    // `flatMap` drops the kinds without an entry in `KINDS` by returning an empty array for them.
    // `caducidades` travels with the option so that the choice below can read it.
    const options = typeLinks?.flatMap(({ idTipoEnlace: id, caducidades }) => {
      const name = KINDS[id]?.name;
      return name ? [{ id, name: t(name), caducidades }] : [];
    });
    const chosen = await chooseOption(options);
    if (!chosen) return;
    setIdTipoEnlace(chosen.id);
    // Preselects the first expiration of the chosen kind, and clears the one left from an earlier
    // choice when the new kind has none.
    setExpiration(chosen.caducidades?.[0]);
  }

  // Runs after a successful creation, with the kind from the render in which `create` was called;
  // the kind selector is disabled while busy. A public link replaces this screen with its editing
  // screen, a shortcut is announced and closes, and any other kind is copied first, with the
  // message shown only if `copyText` reports success.
  async function created(link: LinkRecord) {
    if (isPublic) replace('changeLink', { link, newPublicLink: true, typeLinks });
    else if (idTipoEnlace === linksTypes.desktopIcon) await tellAndClose(t('MVL_acceso_directo_creado_correctamente'));
    else if (await copyText(link.urlShort)) await tellAndClose(t('MSG_enlace_copiado_en_el_portapapeles'));
  }

  async function create() {
    Keyboard.dismiss();
    const opensFolder = isPublic && idEntity === typeEntities.carpeta;
    // Anything falsy from the confirmation ends here, before the action is built, so no link is
    // created.
    if (opensFolder && !(await confirmWithPassword({ infoComponent: <PublicFolderWarning /> }))) return;
    // An activity that carries `idComentario` stands for one of its comments. Only the params are
    // built as for a comment; `idEntidad` below still sends the activity's kind.
    const isComment = idEntity === typeEntities.actividad && entity.idComentario;
    const params = JSON.stringify(
      genParams({ data: entity, idEntity: isComment ? typeEntities.comentario : idEntity }),
    );
    // Spreading `false` adds nothing, so each optional value goes out just for its own kind. An
    // emptied text is left out of a public link, but falls back to `defaultName` for a shortcut.
    const action = createLink({
      idTipoEnlace,
      idEntidad: idEntity,
      idAccion: idAction,
      params,
      ...(isPublic && { caducidad: expiration?.numHoras, ...(text && { descripcion: text }) }),
      ...(idTipoEnlace === linksTypes.desktopIcon && { nombre: text || defaultName }),
    });
    void submit(action, created);
  }

  return (
    <FormPage
      footer={
        <FooterScreen
          confirmBtnText={t('MVL_crear_enlace')}
          confirmBtnAction={create}
          confirmBtnDisabled={!kind}
          confirmBtnBusy={busy}
        />
      }
    >
      <SelectForm
        id="linkType"
        label={t('MVL_tipo_de_enlace_que_desea_crear')}
        selectedItemValue={kind && t(kind.name)}
        handleOpenSelect={chooseKind}
        disabled={busy}
      />
      {kind && <Text style={styles.info}>* {t(kind.info)}</Text>}
      {isPublic && <ExpirationSelect typeLinks={typeLinks} value={expiration} onChange={setExpiration} />}
      {kind?.field && (
        <InputForm
          id="descriptionLink"
          label={t(kind.field)}
          placeholder={t(kind.field)}
          value={text}
          onChangeText={(_, typed) => setText(typed)}
        />
      )}
    </FormPage>
  );
}

const styles = StyleSheet.create({
  info: { marginHorizontal: 10, marginBottom: 16, fontSize: 13, color: AppColors.closeIconColor },
  warning: { alignItems: 'center', gap: 10 },
  careful: { fontSize: 20, fontWeight: 'bold', color: AppColors.error },
  paragraph: { fontSize: 14, lineHeight: 20, textAlign: 'center', color: AppColors.textPrimary },
});
