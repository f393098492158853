/*
 * The form that creates a work area, edits one or merely shows it, depending on the route's
 * parameters. Name, color and members are held as local state, which the fields, the member picker
 * and the member menu change; nothing reaches the server before `save`. For an existing area only
 * the differences are sent, for a new one everything.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { workAreas as palette } from '@/components/ui/ColorUtils';
import { Button } from '@/components/ui/controls/Button';
import { FormLabel, floatingLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useHeader } from '@/components/ui/headers/useHeader';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { MemberRow } from '@/containers/MemberRow';
import type { ScreenProps } from '@/core/navigation/params';
import { useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { saveWorkArea } from '../actions';
import { chooseMemberOption } from '../components/memberOptions';
import { useMemberPicker } from '../components/useMemberPicker';
import { memberChanges, roleKey, without, withRole } from '../members';
import type { WorkAreaKindRecord, WorkAreaMember, WorkAreaRecord } from '../records';

/**
 * Merged by TypeScript into the shared list of routes, which gives `ScreenProps<'newWorkArea'>`
 * its parameters.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without `workArea` it creates one of that kind. With `showMode` nothing can be changed. */
    newWorkArea: { typeWorkArea?: WorkAreaKindRecord; workArea?: WorkAreaRecord; showMode?: boolean };
  }
}

export function NewWorkArea({ navigation, route }: ScreenProps<'newWorkArea'>) {
  const { typeWorkArea, workArea, showMode } = route.params;
  const me = useMe();
  const [nombre, setNombre] = useState(workArea?.nombre ?? '');
  // An existing area keeps its color even when it has none. Falling back to blue there would make
  // `save` take an untouched color for a change.
  const [color, setColor] = useState(workArea ? workArea.color : palette.blue);
  const [members, setMembers] = useState(workArea?.personasAsociadas ?? []);
  // The picker leaves out the owner, who for a new area is the person creating it.
  const people = useMemberPicker(workArea ? workArea.persona : me, members, setMembers);
  const { busy, submit } = useSubmit();
  // Only the owner, or whoever creates the area, gets the menu on the member rows, and with it
  // both changing roles and removing people. Others who may edit can still use the picker.
  const setsRoles = !showMode && (!workArea || sameId(workArea.persona?.idPersona, me?.idPersona));

  useHeader({ title: t(showMode ? 'MSG_area_de_trabajo' : workArea ? 'MSG_editar' : 'MSG_nueva_area_de_trabajo') });

  async function chooseColor() {
    const chosen = await chooseOption(Object.entries(palette).map(([id, color]) => ({ id, color })));
    if (chosen) setColor(chosen.color);
  }

  // `role` switches between supervisor and plain member, any other choice removes the person, and
  // none leaves the list alone. The update starts from `before` because the members may have
  // changed while the menu was open.
  async function openMenu(member: WorkAreaMember) {
    const chosen = await chooseMemberOption(member, 'MSG_quitar_de_la_lista');
    if (chosen)
      setMembers((before) =>
        chosen === 'role' ? withRole(before, member, !member.supervisor) : without(before, [member]),
      );
  }

  function save() {
    // Spreading `false` adds no field, so an unchanged name or color is left out. For the members,
    // say the area had 5 as a plain member and 7 as a supervisor, and now has 5 as a supervisor
    // and 9 as a plain member: `idsPersonasAsociadasAdd` is `['5:1', '9:0']` and
    // `idsPersonasAsociadasDel` is `[7]`. A new area has nothing to compare with and sends the
    // role keys of all its members.
    const fields = workArea
      ? {
          idAreaTrabajo: workArea.idAreaTrabajo,
          ...(nombre !== workArea.nombre && { nombre }),
          ...(color !== workArea.color && { color }),
          ...memberChanges(workArea.personasAsociadas ?? [], members),
        }
      : { nombre, color, idEntidad: typeWorkArea?.idEntidad, idsPersonasAsociadas: members.map(roleKey) };
    // The screen is left from the callback of `submit`, not right after the call, so the typed
    // values stay on the form while the request is under way.
    void submit(saveWorkArea(fields), navigation.goBack);
  }

  return (
    <FormPage
      footer={
        !showMode && (
          <FooterScreen
            confirmBtnText={t('MSG_guardar')}
            confirmBtnAction={save}
            confirmBtnDisabled={!nombre.trim()}
            confirmBtnBusy={busy}
          />
        )
      }
    >
      <InputForm
        id="name"
        {...floatingLabel(t('MSG_nombre'), nombre)}
        value={nombre}
        reading={showMode}
        onChangeText={(_, text) => setNombre(text)}
      />
      {!showMode && (
        <SelectForm
          id="color"
          label={t('MSG_color')}
          selectedItemValue={color}
          iconValue={{ type: 'FontAwesome6Pro', name: 'square', solid: true, color }}
          handleOpenSelect={chooseColor}
        />
      )}
      <View style={styles.heading}>
        <FormLabel label={t('MSG_ver_miembros_del_area_de_trabajo')} />
        {!showMode && (
          <Button
            type="clear"
            icon="user-plus"
            color={AppColors.link}
            title={t('MVL_seleccionar_usuarios')}
            busy={people.busy}
            onPress={people.open}
            style={styles.pick}
          />
        )}
      </View>
      {workArea?.persona && <MemberRow member={workArea.persona} isOwner />}
      {members.map((member) => (
        <MemberRow
          key={member.idPersona}
          member={member}
          isSupervisor={!!member.supervisor}
          onMenu={setsRoles ? () => openMenu(member) : undefined}
        />
      ))}
      {people.picker}
    </FormPage>
  );
}

const styles = StyleSheet.create({
  heading: { alignItems: 'flex-start', paddingHorizontal: 10 },
  pick: { paddingHorizontal: 0 },
});
