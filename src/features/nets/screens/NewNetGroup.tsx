/*
 * Creates a group in a net, or edits or deletes the group that the route brings. The form starts
 * from the group as the store holds it, and what the user changes is also kept apart as edits, so
 * that saving can lay just those over a freshly read group. Creating, editing and deleting all end
 * in one sender, which writes, rereads the net's groups and then leaves the screen. Nets that
 * esRedMailings picks out use the same form with other texts and fewer fields.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { BusyCover } from '@/components/ui/BusyCover';
import { luminosos, pasteles } from '@/components/ui/ColorUtils';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { type FormElement, renderFormElement } from '@/components/ui/form/renderFormElement';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showSaved } from '@/components/ui/overlays/showSaved';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector, useMyId } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { getTypesOfGroups } from '@/features/entities/actions';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { overNewest } from '@/service/overNewest';
import { addGroupToNet, deleteGroupToNet, editGroupToNet, getGroupsByNet } from '../actions/groups';
import { type GroupForm, groupFormOf, missingIn, settingsOf } from '../components/forms/groupForm';
import { SupportOptions } from '../components/forms/SupportOptions';
import { NetBar } from '../components/NetHeading';
import { canDelete, groupType } from '../GroupUtils';
import { esRedMailings, typeGroup } from '../NetUtils';
import type { GroupRecord } from '../records';

/**
 * White gets id 0 and the palette colours follow from 1. Both palettes are spread into one object
 * first, so a key found in both appears once, with the value from pasteles. The ids are mere
 * positions in this list; what the form keeps is the color string.
 */
const COLORS = [AppColors.white, ...Object.values({ ...luminosos, ...pasteles })].map((color, id) => ({ id, color }));

export function NewNetGroup({ route }: ScreenProps<'newNetGroup'>) {
  const { net, group } = route.params;
  const { idRed } = net;
  const idPersonaCreador = useMyId();
  const types = useAppSelector(({ entities }) => entities.typesOfGroups);
  // The types are fetched just when the store has none yet.
  const typesLoad = useLoad(types ? undefined : getTypesOfGroups);
  const [chosenType, setChosenType] = useState(groupType(group));
  // Falls back to the route's own copy while the net's groups are not in the store or do not
  // contain this group. It serves the store's list here and the newly read list in save.
  const findGroup = (groups?: GroupRecord[]) => groups?.find(({ idGrupo }) => sameId(idGrupo, group?.idGrupo)) ?? group;
  const stored = useAppSelector(({ groups }) => findGroup(groups.groups?.[idRed]));
  const { values: form, edits, isEdited, change: edit } = useEdits(groupFormOf(stored));
  const allowLeaving = useLeaveGuard(isEdited, mayDiscard);
  const [missing, setMissing] = useState<ReturnType<typeof missingIn>>();
  const { busy, submit } = useSubmit();

  const isMailing = esRedMailings(net);
  // The user's choice wins, then the first loaded type, then conversacion. With types 4 and 7
  // loaded and nothing chosen the result is 4; before they load it is typeGroup.conversacion.
  const idTipoGrupo = chosenType ?? types?.[0]?.idTipoGrupo ?? typeGroup.conversacion;
  const [createText, editText, deleteText]: [TextKey, TextKey, TextKey] = isMailing
    ? ['MSG_nueva_campana', 'MSG_editar_campana', 'MSG_eliminar_campana_DESC']
    : ['MSG_crear_grupo', 'MSG_editar_grupo', 'MSG_eliminar_el_grupo_DESC'];
  const title = t(group ? editText : createText);
  useHeader({ title });

  // Field changes pass through here so that the marks from a refused save disappear as soon as the
  // user corrects something.
  function change(fields: Partial<GroupForm>) {
    edit(fields);
    setMissing(undefined);
  }

  // Takes a ready write, so creating, editing and deleting share the same ending. The second
  // callback is the one that closes the screen.
  const send = (write: ServerAction) =>
    submit(
      async (dispatch) => {
        const outcome = await dispatch(write);
        // The groups are reread only after a write that succeeded, and before the screen closes,
        // so the screen beneath finds the new list. A failed write returns its outcome without a
        // reread.
        if (outcome.ok) await dispatch(showSaved(getGroupsByNet({ idRed })));
        return outcome;
      },
      () => {
        // This has to come before goBack. The form can still count as edited at this point, and
        // the guard would ask whether to discard changes that are already saved.
        allowLeaving();
        goBack();
      },
    );

  function save() {
    // What is missing goes to SupportOptions to be shown, and nothing is sent.
    if (missingIn(form)) return setMissing(missingIn(form));
    if (!group) {
      const settings = settingsOf(form);
      const descripcion = settings.descripcion.trim();
      return void send(addGroupToNet({ ...settings, descripcion, idRed, idTipoGrupo, idPersonaCreador }));
    }
    // The edit is built from the groups as just read, not from what the screen showed. If someone
    // else renamed the group meanwhile and this user changed just the colour, the write carries
    // the new name together with this user's colour.
    const saving = overNewest(getGroupsByNet({ idRed }), (groups) => {
      const newest = findGroup(groups);
      const settings = settingsOf({ ...groupFormOf(newest), ...edits });
      const had = newest?.identidadesGrupo?.[0]?.idIdentidad;
      // The identity that the group had must be named as removed when it is replaced or cleared.
      // Had 5 and now 8 sends 5; had 5 and still 5 sends undefined, as does a group that had none.
      const idsIdentidadesEliminadas = sameId(had, settings.idsIdentidades) ? undefined : had;
      return editGroupToNet({ ...settings, idRed, idGrupo: group.idGrupo, idsIdentidadesEliminadas });
    });
    void send(saving);
  }

  async function remove() {
    const infoComponent = <HTMLRender text={`<b style="font-size: 16px">${t(deleteText)}</b>`} selectable={false} />;
    // Nothing is deleted unless there is an existing group and the password prompt is confirmed.
    if (group && (await confirmWithPassword({ infoComponent }))) {
      await send(deleteGroupToNet({ idRed, idGrupo: group.idGrupo }));
    }
  }

  async function chooseType() {
    const chosen = await chooseOption(types?.map((type) => ({ id: type.idTipoGrupo, name: type.nombre })));
    // Closing the sheet without a choice keeps the type as it was.
    if (chosen) setChosenType(chosen.id);
  }

  async function chooseIdentity() {
    const chosen = await chooseOption([
      { id: -1, name: `- ${t('MSG_sin_identidad')} -`, identity: undefined },
      ...(net.identidadesRed ?? []).map((identity) => ({ id: identity.idIdentidad, name: identity.nombre, identity })),
    ]);
    // The test is on the chosen row, not on its identity: the row for no identity carries
    // undefined, and must still reach the form to clear the field.
    if (chosen) change({ identity: chosen.identity });
  }

  async function chooseColor() {
    const chosen = await chooseOption(COLORS);
    if (chosen) change({ color: chosen.color });
  }

  // The element's name becomes the key of the changed field, so the names given to input and
  // toggle have to be keys of GroupForm.
  const set = (name: string, value: string | boolean) => change({ [name]: value });
  const input = (name: 'name' | 'description', text: TextKey) =>
    ({ type: 'input', name, label: t(text), placeholder: t(text), value: form[name], action: set }) as const;
  const toggle = (name: 'conAcuseDeRecibo' | 'esDeSoporte' | 'enviarEmail', text: TextKey) =>
    ({
      type: 'switch',
      name,
      label: t(text),
      value: form[name],
      action: set,
      canEdit: true,
      horizontal: true,
    }) as const;
  // Here the name is just the text key and matches no form field; the value changes through the
  // action, which opens a sheet.
  const select = (text: TextKey, value: string | undefined, action: () => void) =>
    ({ type: 'select', name: text, label: t(text), value, action, canEdit: true }) as const;
  // An existing group can name its own type when the loaded types do not contain it.
  const typeName = types?.find((type) => sameId(type.idTipoGrupo, idTipoGrupo))?.nombre ?? group?.tipoGrupo?.nombre;

  // The fields are split in two lists because the support options stand between them. The type can
  // be chosen only for a new group, and its row is hidden for an existing group whose type has no
  // known name.
  const above: FormElement[] = [
    { ...input('name', 'MSG_nombre_del_grupo'), required: true },
    {
      ...select('MSG_tipo_de_grupo', typeName, chooseType),
      canEdit: !group,
      hidden: isMailing || (group && !typeName),
    },
    { ...input('description', 'MSG_descripcion_del_grupo'), multiline: true, autoGrow: true, hidden: isMailing },
    toggle('conAcuseDeRecibo', isMailing ? 'MSG_confirmar_lectura_de_emails' : 'MSG_actividades_con_acuse_de_recibo'),
    { ...toggle('esDeSoporte', 'MSG_grupo_de_soporte'), hidden: isMailing },
  ];
  const below: FormElement[] = [
    toggle('enviarEmail', 'MSG_enviar_email_con_cada_actividad_publicada'),
    { ...select('MSG_identidades', form.identity?.nombre, chooseIdentity), hidden: isMailing },
    { ...select('MSG_color', form.color, chooseColor), isColorSelector: true },
  ];

  // A name made only of spaces keeps the button disabled, so save does not check for it.
  const footer = (
    <FooterScreen
      confirmBtnText={title}
      confirmBtnAction={save}
      confirmBtnDisabled={!form.name.trim()}
      leftComponent={canDelete(group) && <RemoveButton onPress={remove} />}
    />
  );

  // The hint about loading types appears just where the type can be chosen: a new group in a net
  // that is not for mailings.
  return (
    <View style={AppStyles.container}>
      <NetBar net={net} />
      <FormPage footer={footer}>
        {!group && !isMailing && <LoadHint loads={[typesLoad]} />}
        {above.map(renderFormElement)}
        {form.esDeSoporte && <SupportOptions form={form} change={change} missing={missing} />}
        {below.map(renderFormElement)}
      </FormPage>
      {busy && <BusyCover />}
    </View>
  );
}
