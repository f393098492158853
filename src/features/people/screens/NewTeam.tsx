import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { saveTeam, type TeamFields } from '../actions/teams';
import { COLOR_OPTIONS, ICON_OPTIONS } from '../components/teams/teamOptions';
import type { TeamRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a team, it creates one. */
    newTeam: { team?: TeamRecord } | undefined;
  }
}

const OPTIONS = { color: COLOR_OPTIONS, icono: ICON_OPTIONS };

const fieldsOf = (team?: TeamRecord): TeamFields => ({
  nombre: team?.nombre ?? '',
  descripcion: team?.descripcion ?? '',
  color: team?.color ?? '',
  icono: team?.icono ?? '',
  numeroTelefono: String(team?.numeroTelefono ?? ''),
});

export function NewTeam({ navigation, route }: ScreenProps<'newTeam'>) {
  const team = route.params?.team;
  const isManager = useAppSelector(({ user }) => !!user.user?.gestor);
  const { busy: saving, submit } = useSubmit();
  const [form, setForm] = useState(() => fieldsOf(team));
  const allowLeaving = useLeaveGuard(!shallowEqual(form, fieldsOf(team)), mayDiscard);
  const color = COLOR_OPTIONS.find(({ id }) => id === form.color);
  const icon = ICON_OPTIONS.find(({ id }) => id === form.icono);

  useHeader({ title: t(team ? 'MSG_editar_equipo' : 'MSG_crear_equipo') });

  const change = (field: keyof TeamFields, value: string) => setForm((before) => ({ ...before, [field]: value }));

  async function choose(field: keyof typeof OPTIONS) {
    const chosen = await chooseOption(OPTIONS[field]);
    if (chosen) change(field, chosen.id);
  }

  function save() {
    const numeroTelefono = isManager ? form.numeroTelefono : form.numeroTelefono.trim();
    const fields = { ...form, nombre: form.nombre.trim(), descripcion: form.descripcion.trim(), numeroTelefono };
    void submit(saveTeam(fields, team), (saved) => {
      allowLeaving();
      if (!team && saved) navigation.replace('team', { team: saved });
      else navigation.goBack();
    });
  }

  const textField = (id: keyof TeamFields, name: string) => ({
    id,
    value: form[id],
    label: form[id] && name,
    placeholder: name,
    editable: !saving,
    onChangeText: change,
  });

  const footer = (
    <FooterScreen
      confirmBtnText={t('MSG_guardar')}
      confirmBtnAction={save}
      confirmBtnDisabled={!(color && icon && form.nombre.trim())}
      confirmBtnBusy={saving}
    />
  );
  return (
    <FormPage footer={footer}>
      <InputForm {...textField('nombre', t('MSG_nombre'))} />
      <InputForm {...textField('descripcion', t('MSG_descripcion'))} multiline autoGrow />
      <SelectForm
        id="color"
        label={t('MSG_color')}
        selectedItemValue={color?.name}
        iconValue={color?.icon}
        disabled={saving}
        handleOpenSelect={choose}
      />
      <SelectForm
        id="icono"
        label={t('MSG_icono')}
        selectedItemValue={icon?.name}
        iconValue={icon && { ...icon.icon, color: AppColors.darkGray }}
        disabled={saving}
        handleOpenSelect={choose}
      />
      {isManager && (
        <InputForm
          {...textField('numeroTelefono', t('MSG_telefono'))}
          inputMode="tel"
          textContentType="telephoneNumber"
        />
      )}
    </FormPage>
  );
}
