/*
 * Creates a team, or edits one if the route brings it. The form shows the team's fields with the
 * person's edits over them, and only those edits are laid over the newest record on saving.
 * Leaving with unsaved edits goes through a guard, which a successful save lifts before it
 * navigates.
 */
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useEdits } from '@/components/ui/form/useEdits';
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
import { overNewest } from '@/service/overNewest';
import { getTeam, saveTeam, type TeamFields } from '../actions/teams';
import { COLOR_OPTIONS, ICON_OPTIONS } from '../components/teams/teamOptions';
import type { TeamRecord } from '../records';
import { findTeam } from '../teamsSlice';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a team, it creates one. */
    newTeam: { team?: TeamRecord } | undefined;
  }
}

/**
 * The keys are field names of the team, so `choose` can use one key both to find the options and
 * to store the answer.
 */
const OPTIONS = { color: COLOR_OPTIONS, icono: ICON_OPTIONS };

/**
 * Turns missing fields into empty text and a numeric phone into a string, so each input has a text
 * to show.
 */
const fieldsOf = (team?: TeamRecord): TeamFields => ({
  nombre: team?.nombre ?? '',
  descripcion: team?.descripcion ?? '',
  color: team?.color ?? '',
  icono: team?.icono ?? '',
  numeroTelefono: String(team?.numeroTelefono ?? ''),
});

export function NewTeam({ navigation, route }: ScreenProps<'newTeam'>) {
  const given = route.params?.team;
  // Prefers the store's record to the one in the route, which may have aged since the screen
  // opened, and falls back on the latter if the store lacks the team.
  const team = useAppSelector(({ teams }) => given && findTeam(teams.teams, given.idEquipo)) ?? given;
  const isManager = useAppSelector(({ user }) => !!user.user?.gestor);
  const { busy: saving, submit } = useSubmit();
  const { values: form, edits, isEdited, change: edit } = useEdits(fieldsOf(team));
  const allowLeaving = useLeaveGuard(isEdited, mayDiscard);
  const color = COLOR_OPTIONS.find(({ id }) => id === form.color);
  const icon = ICON_OPTIONS.find(({ id }) => id === form.icono);

  useHeader({ title: t(team ? 'MSG_editar_equipo' : 'MSG_crear_equipo') });

  const change = (field: keyof TeamFields, value: string) => edit({ [field]: value });

  async function choose(field: keyof typeof OPTIONS) {
    const chosen = await chooseOption(OPTIONS[field]);
    // A sheet closed without a choice leaves the field as it was. The id of an option is the very
    // value that the team stores.
    if (chosen) change(field, chosen.id);
  }

  function save() {
    const saveOver = (newest = team) => {
      // The order matters: edits come last and win, while untouched fields follow the newest
      // record. If the person changed only the name and the colour has meanwhile changed
      // elsewhere, the result has the new name and the new colour.
      const { nombre, descripcion, numeroTelefono, ...look } = { ...fieldsOf(newest), ...edits };
      // Only managers see the phone field, so for the others the stored number passes through
      // without even being trimmed.
      const phone = isManager ? numeroTelefono : numeroTelefono.trim();
      const texts = { nombre: nombre.trim(), descripcion: descripcion.trim(), numeroTelefono: phone };
      return saveTeam({ ...look, ...texts }, team);
    };
    // An existing team is read again before saving; a new one has nothing to read, so `saveOver`
    // runs at once with empty fields beneath the edits.
    void submit(team ? overNewest(getTeam(team), saveOver) : saveOver(), (saved) => {
      // Must come before the navigation, since the edits are still there and the guard would ask
      // about discarding them.
      allowLeaving();
      // Replaces the form with the new team's screen, so going back from it does not return to the
      // form. After an edit, going back is enough.
      if (!team && saved) navigation.replace('team', { team: saved });
      else navigation.goBack();
    });
  }

  // An empty field gets an empty label, so its name appears only as the placeholder and not twice.
  const textField = (id: keyof TeamFields, name: string) => ({
    id,
    value: form[id],
    label: form[id] && name,
    placeholder: name,
    editable: !saving,
    onChangeText: change,
  });

  // Saving needs a name that is not just spaces, and a colour and an icon found among the options;
  // a stored value outside them counts as not chosen.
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
