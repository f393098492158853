/*
 * Edits the sections of a scope on a local copy and sends the differences in one go when the
 * person saves. The fetched list stays untouched as the basis for comparison, while additions,
 * edits and removals change only `working`. One form serves for adding and for editing, and an
 * idSeccion in it tells which. On saving, the sections are read again, so that untouched texts
 * follow what colleagues have changed since.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { renderFormElement } from '@/components/ui/form/renderFormElement';
import { Icon } from '@/components/ui/icons/Icon';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, offered, option } from '@/components/ui/sheet/menuEntries';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import type { Id } from '@/core/utils/sameId';
import { uniqueID } from '@/core/utils/uniqueID';
import { t } from '@/i18n';
import { overNewest } from '@/service/overNewest';
import { editScopeSection, getSections } from '../actions/scopes';
import { askPassword } from '../components/scopes/ScopeRow';
import type { IncidenceScopeRecord, IncidenceSectionRecord } from '../records';
import { repeatedError, sectionChanges, UNSAVED, type WorkingSection } from '../scopeEditing';

/**
 * The editor is mounted only once there is data, because useState takes its initial list on the
 * first render and would keep an empty one.
 */
export function IncidencesManageScopeSections({ route }: ScreenProps<'incidencesManageScopeSections'>) {
  const { scope } = route.params;
  const load = useLoadOnce(getSections, { idAmbito: scope.idAmbito });
  if (!load.data) return <NotLoaded load={load} icon="bars" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  return <SectionsEditor scope={scope} fetched={load.data} />;
}

/**
 * `idSeccion` is there only while an existing row is being edited; `error` belongs to the name.
 */
type Form = { nombre: string; resumen: string; idSeccion?: Id; error?: string | false };

/**
 * Has no idSeccion, so going back to it also ends an edit.
 */
const BLANK: Form = { nombre: '', resumen: '' };

function SectionsEditor({ scope, fetched }: { scope: IncidenceScopeRecord; fetched: IncidenceSectionRecord[] }) {
  const [working, setWorking] = useState<WorkingSection[]>(fetched);
  const [form, setForm] = useState(BLANK);
  const { busy, submit } = useSubmit();
  // Worked out anew at each render. A section added and then deleted leaves no change, but one
  // that was edited counts as changed even if its old text is typed back.
  const changes = sectionChanges(fetched, working);
  // Additions alone don't count here, and so are saved without asking for the password.
  const touchesSaved = changes.seccionesParaEditar.length + changes.seccionesParaEliminar.length > 0;
  const changed = touchesSaved || changes.seccionesParaAnadir.length > 0;
  // Guards against leaving with unsaved sections; text still in the form isn't counted.
  const allowLeaving = useLeaveGuard(changed, mayDiscard);
  const typed = { nombre: form.nombre.trim(), resumen: form.resumen.trim() };
  // Compared with undefined, not tested for truth, so that an id of 0 would count as editing too.
  const isEditing = form.idSeccion !== undefined;

  // The section being edited is left out of the comparison, so it may keep its name. When adding,
  // the form has no id and all names are compared. A repeated name keeps the form as typed and
  // shows the error.
  function take() {
    const others = working.filter(({ idSeccion }) => idSeccion !== form.idSeccion).map(({ nombre }) => nombre);
    const error = repeatedError(form.nombre, others);
    if (error) return setForm({ ...form, error });
    // The prefix makes sectionChanges list this section as an addition, even if it is edited
    // later. The permissions are local, so that the new row offers its menu; they aren't sent.
    const added = { ...typed, idSeccion: UNSAVED + uniqueID(), permisos: { puedeEditar: true, puedeEliminar: true } };
    const edit = (section: WorkingSection) =>
      section.idSeccion === form.idSeccion ? { ...section, ...typed, edited: true } : section;
    setWorking(isEditing ? working.map(edit) : [...working, added]);
    setForm(BLANK);
  }

  // The cheap check comes first, so nobody is asked for a password when there is nothing to save.
  // A password that isn't confirmed stops here and leaves the working copy as it is.
  async function save() {
    if (!changed) return showAlert(t('MSG_atencion'), t('MVL_no_hay_cambios_que_guardar'));
    if (touchesSaved && !(await askPassword())) return;
    const { idAmbito } = scope;
    // Compares once more, now with the newest sections. If the person renamed Tóner to Tinta while
    // a colleague changed its acronym from TO to TN, the edit sends Tinta with TN and undoes
    // neither.
    const saveOver = (newest: IncidenceSectionRecord[]) =>
      editScopeSection({ idAmbito, ...sectionChanges(fetched, working, newest) });
    // The guard must be released before going back, because `changed` is still true and leaving
    // would otherwise be questioned.
    await submit(overNewest(getSections({ idAmbito }), saveOver), () => {
      allowLeaving();
      goBack();
    });
  }

  const field = (name: 'nombre' | 'resumen') =>
    ({
      type: 'input',
      name,
      required: true,
      value: form[name],
      // Typing in either field clears the error, since it was about the text as it stood when
      // taken.
      action: (_: string, text: string) => setForm({ ...form, [name]: text, error: false }),
    }) as const;

  // Each entry depends on its own permission, so a row may have one, both or none. Editing only
  // copies the row into the form, and deleting only takes it out of `working`; the server hears of
  // both on saving. A missing acronym becomes empty text, which the form requires.
  const optionsOf = ({ idSeccion, nombre, resumen = '', permisos }: WorkingSection) =>
    offered([
      permisos?.puedeEditar && option('edit', t('MSG_editar'), 'edit', () => setForm({ idSeccion, nombre, resumen })),
      permisos?.puedeEliminar &&
        option('delete', t('MSG_eliminar'), 'trash-can', () =>
          setWorking((all) => all.filter((own) => own.idSeccion !== idSeccion)),
        ),
    ]);

  // An acronym must have two or three characters: the input stops at 3, and the button stays
  // disabled below 2 after trimming, so a letter and a space count as 1. A row whose menu would be
  // empty gets no options button.
  return (
    <FormPage
      footer={
        <FooterScreen
          cancelBtnText={t('MSG_cancelar')}
          cancelBtnAction={goBack}
          confirmBtnText={t('MSG_guardar_cambios')}
          confirmBtnAction={save}
          confirmBtnBusy={busy}
        />
      }
    >
      <InfoTextBox message={t('MVL_configurar_secciones_de', { nombre: scope.nombre })} />
      <View style={styles.form}>
        {renderFormElement({
          ...field('nombre'),
          label: t('MSG_nombre_de_la_seccion__INCIDENCIAS'),
          placeholder: t('MSG_nombre'),
          errorMessage: form.error,
        })}
        {renderFormElement({
          ...field('resumen'),
          label: t('MSG_siglas'),
          placeholder: t('MSG_siglas_para_su_referencia__INCIDENCIAS'),
          maxLength: 3,
        })}
        <View style={styles.buttons}>
          {isEditing && <Button type="clear" title={t('MSG_cancelar')} onPress={() => setForm(BLANK)} />}
          <Button
            title={t(isEditing ? 'MSG_editar' : 'MSG_anadir')}
            disabled={!typed.nombre || typed.resumen.length < 2}
            onPress={take}
          />
        </View>
      </View>
      <Text style={[AppStyles.formLabel, styles.words]}>{t('MSG_secciones')}</Text>
      {working.length === 0 && <Text style={styles.words}>{t('MVL_no_se_han_definido_secciones')}</Text>}
      {working.map((section) => (
        <ListRow
          key={section.idSeccion}
          left={<Icon name="circle" solid size={10} color={AppColors.primary} />}
          title={section.nombre}
          subtitle={section.resumen}
          numberOfLines={1}
          accessory={
            optionsOf(section).length > 0 && (
              <OptionsButton of={section.nombre} onPress={() => offer(optionsOf(section))} />
            )
          }
        />
      ))}
      <ListFinalMark />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  form: { marginHorizontal: 10, paddingVertical: 12, borderWidth: 1, borderRadius: 8, borderColor: AppColors.border },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 8, paddingHorizontal: 10 },
  words: { marginHorizontal: 10, marginTop: 16 },
});
