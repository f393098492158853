/*
 * Collects and sends a new ticket. The choices depend on each other in order: environment, then a
 * place within it, then a classification of the place's scope, and choosing one drops those after
 * it. Saving first lets the uploader finish its files, then adds their descriptions to the ticket
 * and dispatches it. Afterwards the screen gives way to the saved ticket if the answer brings one,
 * or goes back with a toast. The route may bring a first title and supervisorMode, which narrows
 * what can be chosen.
 */
import dayjs from 'dayjs';
import { useEffect, useRef, useState } from 'react';
import { AttachButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import { renderFormElement } from '@/components/ui/form/renderFormElement';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector } from '@/core/store/hooks';
import { describeFiles } from '@/features/files/attach/describeFile';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { CANCELLED } from '@/service/callServer';
import { getScopes } from '../actions/scopes';
import { addTicket } from '../actions/tickets';
import { chooseClassification, choosePlace, type Place } from '../components/pickers';
import { asNet } from '../IncidencesUtils';
import type { ClassificationRecord, EnvironmentRecord } from '../records';
import { countChoice } from '../timesChosen';

type Choices = { environment?: EnvironmentRecord; place?: Place; clasification?: ClassificationRecord };

export function NewIncidence({ navigation, route }: ScreenProps<'newIncidence'>) {
  const { text = '', supervisorMode = false } = route.params ?? {};
  const load = useLoad(getScopes);
  const { scopes, environments: all } = useAppSelector(({ incidences }) => incidences);
  const idOwn = useAppSelector(({ user }) => user.user?.entorno?.idEntorno);
  // Supervisor mode offers only the person's own environment, and askPlace narrows it further to
  // the scopes they supervise.
  const environments = supervisorMode ? all.filter(({ idEntorno }) => idEntorno === idOwn) : all;

  const uploader = useRef<FilesUploaderHandle>(null);
  const [uploading, setUploading] = useState(false);
  // Counts unsent files as well, so that leaving is guarded for them too.
  const [hasFiles, setHasFiles] = useState(false);
  const [chosen, setChosen] = useState<Choices>({});
  const [titulo, setTitulo] = useState(text);
  const [texto, setTexto] = useState('');
  const [date, setDate] = useState(() => new Date());
  const { busy, submit } = useSubmit();
  // A title brought by the route is no edit, so the title counts only when it differs from that
  // text. Choices and the date alone do not hold anyone back.
  const allowLeaving = useLeaveGuard(!!texto || titulo !== text || hasFiles || uploading, mayDiscard);
  // A single environment is taken as chosen without asking. This default is worked out at each
  // render and not stored. The later steps write environment into chosen themselves, as they
  // replace the whole object.
  const { environment = environments.length === 1 ? environments[0] : undefined, place, clasification } = chosen;

  useEffect(
    () =>
      void showAlert(
        '',
        t('MSG_recuerda_que_los_tickets_de_incidencia_son_publicosno_publiques_datos_sensibles__INCIDENCIAS'),
      ),
    [],
  );

  async function askEnvironment() {
    const option = await chooseOption(environments.map((own) => ({ ...own, id: own.idEntorno, name: own.nombre })));
    if (option) setChosen({ environment: option });
  }

  // The scopes are keyed by the environment's id as text. In supervisor mode only those with
  // esSupervisor are offered, otherwise all of them.
  async function askPlace() {
    const offered = scopes?.[String(environment?.idEntorno)] ?? [];
    const place = await choosePlace(offered.filter(({ esSupervisor }) => esSupervisor || !supervisorMode));
    if (place) setChosen({ environment, place });
  }

  async function askClassification() {
    if (!place) return;
    if (!place.scope.gravedades?.length)
      return showAlert(t('MSG_clasificacion__INCIDENCIAS'), t('MSG_no_hay_elementos'));
    const clasification = await chooseClassification(place.scope);
    if (clasification) setChosen({ environment, place, clasification });
  }

  // Checks only the two choices it reads from; that title and text are filled is ensured by the
  // disabled button in the footer.
  function save() {
    if (!place || !clasification) return;
    const { idAmbito } = place.scope;
    countChoice('scope', idAmbito);
    // Sections and classifications are counted under their scope: section 3 of scope 12 goes under
    // 12-3, apart from a section 3 elsewhere.
    countChoice('section', `${idAmbito}-${place.section.idSeccion}`);
    countChoice('classification', `${idAmbito}-${clasification.valor}`);
    const ticket = {
      idAmbito,
      idSeccion: place.section.idSeccion,
      gravedad: clasification.valor,
      titulo,
      texto,
      // The server reads the day first, whatever the phone's language.
      fechaHora: dayjs(date).format('DD/MM/YYYY HH:mm'),
    };
    // The files must be done before the ticket goes, since it carries their descriptions. If
    // finish gives a falsy answer, CANCELLED ends the save and no ticket is dispatched. The ticket
    // was built before this wait, so it holds what the form had when Save was pressed.
    const send: ReturnType<typeof addTicket> = async (dispatch) => {
      if (!(await uploader.current?.finish())) return CANCELLED;
      const files = uploader.current?.getUploadedFiles() ?? [];
      return dispatch(
        addTicket({ ...ticket, ficheros: files.length > 0 ? describeFiles(files, 'ticket') : undefined }),
      );
    };
    // allowLeaving comes first, as the text would otherwise set off the guard. replace takes the
    // filled form out of the way back.
    void submit(send, (saved) => {
      allowLeaving();
      if (saved) return navigation.replace('incidence', { ticket: saved, canAutoAssignIncidence: supervisorMode });
      showToast(t('MVL_ticket_publicado'));
      navigation.goBack();
    });
  }

  if (!scopes) return <NotLoaded load={load} icon="bug" failureText={t('MSG_se_ha_producido_un_error')} />;

  // enabled takes any value, so that the choice a field depends on can be passed as it is: without
  // an environment the place field is locked. While saving, all these fields are.
  const select = (
    name: string,
    label: string,
    value: string | undefined,
    enabled: unknown,
    action: () => void,
    placeholder?: string,
  ) => renderFormElement({ type: 'select', name, label, value, placeholder, canEdit: !!enabled && !busy, action });

  // Files can be attached only once a place is chosen, because the uploader gets its net from the
  // place's scope.
  const footer = (
    <FooterScreen
      leftComponent={<AttachButton disabled={!place || busy} onPress={() => uploader.current?.openSelectTypeFile()} />}
      confirmBtnText={t('MSG_guardar')}
      confirmBtnDisabled={!(titulo && texto && clasification) || uploading}
      confirmBtnBusy={busy}
      confirmBtnAction={save}
    />
  );

  return (
    <FormPage footer={footer}>
      {select(
        'entorno',
        t('MSG_ambito_del_ticket__INCIDENCIAS'),
        environment?.nombre,
        true,
        askEnvironment,
        t('MSG_selecciona_un_lugar_donde_publicar'),
      )}
      {select(
        'ubication',
        t('MSG_ambito'),
        place && `${place.scope.nombre} > ${place.section.nombre}`,
        environment,
        askPlace,
      )}
      {renderFormElement({
        type: 'input',
        name: 'title',
        label: t('MSG_titulo'),
        placeholder: t('MSG_titulo'),
        value: titulo,
        canEdit: !busy,
        action: (_, typed) => setTitulo(typed),
      })}
      {select('clasificacion', t('MSG_clasificacion__INCIDENCIAS'), clasification?.nombre, place, askClassification)}
      {select(
        'incidenceDate',
        t('MSG_fecha_de_la_incidencia__INCIDENCIAS'),
        dayjs(date).format('L HH:mm'),
        true,
        async () => setDate((await pickDate({ mode: 'datetime', value: date })) ?? date),
      )}
      {renderFormElement({
        type: 'input',
        name: 'description',
        label: t('MSG_descripcion'),
        placeholder: t('MSG_escriba_una_descripcion_detallada__INCIDENCIAS'),
        multiline: true,
        autoGrow: true,
        value: texto,
        canEdit: !busy,
        action: (_, typed) => setTexto(typed),
      })}
      <FilesUploader
        ref={uploader}
        canCopyQuelvaFiles
        typeFile={typeFiles.activity}
        selectedNet={place && asNet(place.scope)}
        handleNotifyUploadingFile={({ isUploading }) => setUploading(isUploading)}
        handleUploadFileIsUpdated={(files, unsent) => setHasFiles(files.length + unsent.length > 0)}
      />
    </FormPage>
  );
}
