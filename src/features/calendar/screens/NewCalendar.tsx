/*
 * Creates a calendar, or edits and deletes an existing one, depending on whether the route brings
 * one. Name and colour live in one edit state that keeps the full values apart from the user's
 * changes; creating sends the former, editing lays the latter over freshly read data. All three
 * operations end in the same runner, which goes back on success and otherwise stays on the form
 * with an alert.
 */
import { ScrollView } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { luminosos } from '@/components/ui/ColorUtils';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { useEdits } from '@/components/ui/form/useEdits';
import { HeaderButton } from '@/components/ui/headers/HeaderButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { unlessMayBeDone } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import type { Id } from '@/core/utils/sameId';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { overNewest } from '@/service/overNewest';
import { addCalendar, deleteCalendar, editCalendar, getOwnCalendars, toldByScreen } from '../actions/calendars';
import { formStyles } from '../components/editor/EventForm';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a calendar, it creates one. */
    newCalendar: { calendar?: { id: Id; name: string; color: string } } | undefined;
  }
}

/**
 * The options need an id, and the position in the palette serves as one. It goes no further: the
 * form keeps the colour itself.
 */
const getOwnCalendarsColors = () => Object.values(luminosos).map((color, id) => ({ id, color }));

export function NewCalendar({ route }: ScreenProps<'newCalendar'>) {
  const calendar = route.params?.calendar;
  // A new calendar starts unnamed and crimson. Saving stays disabled while the name is blank or
  // only spaces.
  const { values, edits, change } = useEdits({
    nombre: calendar?.name ?? '',
    color: calendar?.color ?? (luminosos.crimson as string),
  });
  const { busy, submit } = useSubmit();

  // `failureText` lets each operation name what went wrong. Cancelling is not treated as a
  // failure, so it shows nothing.
  async function run(action: ServerAction, failureText: string) {
    const outcome = await submit(action, goBack);
    if (outcome?.ok === false && outcome.failure.kind !== 'cancelled')
      void showAlert(t('MSG_atencion'), unlessMayBeDone(outcome.failure, failureText));
  }

  function save() {
    if (!calendar) return run(addCalendar(values), t('MVL_no_se_ha_podido_crear'));
    const { id } = calendar;
    // Reads the calendars again before saving, so a change made elsewhere since the form opened is
    // not undone. If the calendar was renamed from "Work" to "Office" meanwhile and the user only
    // changed the colour, "Office" is sent with the new colour.
    const saving = overNewest(
      getOwnCalendars(toldByScreen),
      (read) => {
        // When the read gives no such calendar or field, the form's own value fills in. `edits`
        // must be spread last: placed earlier, the values just read would overwrite what the user
        // typed.
        const { nombre = values.nombre, color = values.color } = read?.CalendariosPorId?.[id] ?? {};
        return editCalendar({ idCalendario: id, nombre, color, ...edits });
      },
      { quiet: true },
    );
    return run(saving, t('MVL_no_se_ha_podido_editar'));
  }

  // Deleting takes two steps, a warning and then the password. Declining the warning ends it
  // before the password is asked for, and nothing is sent until both are passed.
  async function remove({ id }: { id: Id }) {
    const warning = t('MSG_al_eliminar_un_calendario_todos_los_eventos_contenidos_en_el_quedaran_inaccesibles');
    const agreed = await confirm(t('MSG_eliminar_calendario'), warning, {
      cancelText: t('MSG_cancelar'),
      destructive: true,
      cancelable: false,
    });
    const infoText = t('MSG_introduzca_su_contrasena_para_eliminar_el_calendario');
    if (!agreed || !(await confirmWithPassword({ infoText }))) return;
    await run(deleteCalendar({ idCalendario: id }), t('MSG_se_ha_producido_un_error'));
  }

  async function chooseColor() {
    const chosen = await chooseOption(getOwnCalendarsColors());
    // Passes only the colour, so a name that was not touched does not count as edited when saving.
    if (chosen) change({ color: chosen.color });
  }

  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={formStyles.page}>
        <InputForm
          id="name"
          label={t('MVL_nombre_del_calendario')}
          placeholder={t('MSG_nombre')}
          value={values.nombre}
          onChangeText={(_, nombre) => change({ nombre })}
        />
        <SelectForm
          id="color"
          label={t('MSG_color_de_fondo')}
          isColorSelector
          selectedItemValue={values.color}
          handleOpenSelect={chooseColor}
        />
      </ScrollView>
      <FooterScreen
        leftComponent={
          calendar && (
            <HeaderButton
              glyph="trash-can"
              color={AppColors.error}
              label={t('MSG_eliminar_calendario')}
              onPress={() => remove(calendar)}
            />
          )
        }
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_guardar')}
        confirmBtnAction={save}
        confirmBtnDisabled={!values.nombre.trim()}
      />
      {busy && <BusyCover />}
    </>
  );
}
