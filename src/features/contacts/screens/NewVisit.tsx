/*
 * A form that creates a visit in a net or edits an existing one, depending on whether the route
 * brings a `visit`. The shown data are built in layers: the stored or blank values, the user's
 * edits, and the name of the host on top. Saving a new visit sends those data whole, while saving
 * an edit reads the visit again first and lays only the edits and the host over it. A successful
 * save has to lift the leave guard before the screen goes back.
 */
import dayjs from 'dayjs';
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { pickDate } from '@/components/ui/dates/pickDate';
import { type FormElement, renderFormElement } from '@/components/ui/form/renderFormElement';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
import type { ActivityRecord } from '@/features/activities/records';
import { visitIdsGroups } from '@/features/nets/GroupUtils';
import type { NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { overNewest } from '@/service/overNewest';
import { asItCame } from '@/service/withoutNulls';
import { addVisita, editVisita, getResposablesVisita, readVisit } from '../visits/actions';
import {
  momentOf,
  parseVisitData,
  requestOf,
  type VisitData,
  type VisitRecord,
  visitDataOf,
} from '../visits/visitData';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** A new visit in `net`, or the `visit` of `activity` to edit. */
    newVisit: { net?: NetRecord; visit?: VisitRecord & { visitData: VisitData }; activity?: ActivityRecord };
  }
}

/**
 * These fields get the required mark in `row` and keep the save button disabled while one of them
 * is empty. `horaInicio` is not among them, but the date picker fills it together with `fecha`.
 */
const REQUIRED = [
  'emailVisitante',
  'fecha',
  'nombreVisitante',
  'nombrePersonaVisitada',
  'departamento',
  'ubicacion',
] as const;

const nameOf = (person: PersonRecord) => bestUserName(person, { alias: false });

function SectionWrapper({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

export function NewVisit({ navigation, route }: ScreenProps<'newVisit'>) {
  const { net, visit, activity } = route.params;
  const scheduled = net?.grupos?.find(({ idTipoGrupo }) => idTipoGrupo === visitIdsGroups.visitasProgramadas);
  // An edited visit keeps its own net and group. A new one goes to the net's group of scheduled
  // visits, and `idGrupo` is undefined if the net has none.
  const place = visit
    ? { idRed: visit.idRed, idGrupo: visit.idGrupo }
    : { idRed: net?.idRed, idGrupo: scheduled?.idGrupo };
  const hosts = useLoad(getResposablesVisita, place);
  // A new visit starts with the net's name as its department and the other fields empty. That row
  // cannot be edited, so the name set here is the one that is sent.
  const { values, edits, isEdited, change } = useEdits(visit?.visitData ?? visitDataOf({ departamento: net?.nombre }));
  // The whole person is kept, not just the name, because a new visit also sends `idPersona`. It
  // lives outside `edits`, so the leave guard has to ask about it separately.
  const [chosenHost, setChosenHost] = useState<PersonRecord>();
  const [choosingHost, setChoosingHost] = useState(false);
  const { busy, submit } = useSubmit();
  // A host filled in automatically does not count as a change here: only `chosenHost` does, so a
  // form nobody touched can be left without a question.
  const allowLeaving = useLeaveGuard(isEdited || !!chosenHost, mayDiscard);
  // The only responsible person fills an empty row, but never takes the place of a stored name.
  const host = chosenHost ?? (hosts.data?.length === 1 && !values.nombrePersonaVisitada ? hosts.data[0] : undefined);
  // Undefined without a host, and spreading that adds nothing, so the name in `values` stays. With
  // a single responsible person and no stored name, that person's name fills the row and meets the
  // requirement for it.
  const chosen = host && { nombrePersonaVisitada: nameOf(host) };
  const data = { ...values, ...chosen };

  useHeader({ title: t(visit ? 'MSG_editar_visita' : 'MSG_nueva_visita') });

  async function chooseMoment() {
    // The picker opens at the moment already in the form; `momentOf` gives undefined as long as
    // there is no date that can be read.
    const picked = await pickDate({ mode: 'datetime', value: momentOf(data) });
    if (!picked) return;
    // One pick sets both fields, so the date and the time cannot come from different picks. Five
    // past nine in the morning is stored as "09:05", the form `momentOf` reads back.
    change({ fecha: dayjs(picked).format('DD/MM/YYYY'), horaInicio: dayjs(picked).format('HH:mm') });
  }

  function save() {
    // Somebody else may have changed the visit while this form was open. If it was opened with
    // motivo "A", the server now holds "B" and only `ubicacion` was edited here, "B" is sent along
    // with the new place. When the newest text cannot be parsed, the data the form was opened with
    // serve as the base.
    const action: ServerAction<unknown> =
      visit && activity
        ? overNewest(
            readVisit({ idActividad: activity.idActividad, idComentario: activity.comentarios?.[0]?.idComentario }),
            (newest = visit) =>
              editVisita({
                ...place,
                ...requestOf({ ...(parseVisitData(newest.texto) ?? visit.visitData), ...edits, ...chosen }),
                id: visit._id,
                idActividad: activity.idActividad,
                menciones: JSON.stringify(asItCame(newest.menciones ?? [])),
                idActividadFormulario: activity.formulario?.idActividadFormulario,
              }),
          )
        : addVisita({ ...place, ...requestOf(data), idPersonaVisitada: host?.idPersona });
    // `allowLeaving` goes first, as the edits still count as unsaved at this point and the guard
    // would otherwise meet `goBack` with its question.
    void submit(action, () => {
      allowLeaving();
      navigation.goBack();
    });
  }

  // `more` is spread last, so a row can replace any default. The date row does so with its value,
  // to show date and time as one text, and with its action, to open the picker instead of taking
  // typed text.
  const row = (name: keyof VisitData, label: string, more?: Partial<FormElement>) =>
    renderFormElement({
      type: 'input',
      name,
      label,
      placeholder: label,
      value: data[name],
      required: REQUIRED.some((field) => field === name),
      canEdit: true,
      action: (_: string, text: string) => change({ [name]: text }),
      ...more,
    } as FormElement);

  return (
    <FormPage
      footer={
        <FooterScreen
          confirmBtnText={t(visit ? 'MSG_editar_visita' : 'MSG_crear_visita')}
          confirmBtnAction={save}
          confirmBtnDisabled={REQUIRED.some((field) => !data[field])}
          confirmBtnBusy={busy}
        />
      }
    >
      <SectionWrapper title={t('MSG_datos_del_visitante')}>
        {row('nombreEmpresaVisitante', t('MSG_nombre_de_la_empresa'))}
        {row('nombreVisitante', t('MSG_nombre_de_la_persona'))}
        {row('dniVisitante', t('MVL_dni'))}
        {row('emailVisitante', t('MSG_email'), { autoCapitalize: 'none', keyboardType: 'email-address' })}
      </SectionWrapper>
      <SectionWrapper title={t('MSG_datos_de_la_visita')}>
        {row('departamento', t('MSG_departamento_que_recibe_la_visita'), { canEdit: false })}
        {row('nombrePersonaVisitada', t('MSG_persona_que_recibira_la_visita'), {
          type: 'select',
          placeholder: t('MSG_seleccionar_usuario'),
          action: () => setChoosingHost(true),
        })}
        {row('fecha', t('MSG_fecha_de_la_visita'), {
          type: 'select',
          placeholder: t('MSG_seleccionar_fecha'),
          value: data.fecha && `${data.fecha} ${data.horaInicio || '00:00'}`,
          action: chooseMoment,
        })}
        {row('duracionEstimada', t('MSG_duracion_estimada'))}
        {row('ubicacion', t('MSG_ubicacion'))}
        {row('motivo', t('MSG_motivo'))}
        {row('observaciones', t('MSG_observaciones'))}
      </SectionWrapper>
      <UsersSelector
        modalVisible={choosingHost}
        title={t('MSG_seleccionar_usuario')}
        data={hosts.data}
        load={hosts}
        onSelectItem={({ data: person }) => {
          setChosenHost(person);
          setChoosingHost(false);
        }}
        onCloseModal={() => setChoosingHost(false)}
      />
    </FormPage>
  );
}

/**
 * The title sits on the section's top border: it is lifted by 12, and its background hides the
 * line behind the text. The section's top padding keeps the first row clear of it.
 */
const styles = StyleSheet.create({
  section: {
    marginTop: 10,
    marginBottom: 20,
    paddingTop: 24,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: AppColors.gray,
  },
  title: {
    position: 'absolute',
    top: -12,
    left: 8,
    paddingHorizontal: 6,
    fontSize: 16,
    fontWeight: 'bold',
    color: AppColors.primary,
    backgroundColor: AppColors.background,
  },
});
