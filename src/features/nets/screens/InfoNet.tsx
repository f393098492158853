/*
 * Shows one net in tabbed forms and saves what the user changes in it. The net on display is
 * merged from the route, a fresh reading and the store, while edits are held apart as the touched
 * fields alone; the draft the forms see is worked out from both on each render. Saving sends a new
 * status first and the other changes afterwards. Unsaved edits arm a leave guard, which has to be
 * lifted before the screen closes itself.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showToast } from '@/components/ui/overlays/showToast';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import type { PersonRecord } from '@/core/records';
import { useMe } from '@/core/store/hooks';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { t } from '@/i18n';
import { overNewest } from '@/service/overNewest';
import { getNetById } from '../actions/nets';
import { editNet, updateNetStatus } from '../actions/netWrites';
import { ColumnWrapper } from '../components/forms/formParts';
import { mayLeaveOut, NetIdentitiesForm } from '../components/forms/identityForms';
import { EmailNetDataForm } from '../components/forms/mailForms';
import { NetActions, useNetActions } from '../components/forms/NetActions';
import { NetDataForm } from '../components/forms/NetDataForm';
import { NetImagesForm } from '../components/forms/NetImagesForm';
import { NetValuesForm } from '../components/forms/NetValuesForm';
import {
  changesOf,
  draftOf,
  draftOver,
  type FormProps,
  type NetDraft,
  type Touched,
} from '../components/forms/netDraft';
import { NetBar } from '../components/NetHeading';
import { useNet } from '../hooks';
import { canEditData, esMiRedPersonal, esRedEmail, getNetStatus, idTipoRed, typeNetCanEditInApp } from '../NetUtils';
import type { NetRecord } from '../records';

const { email, encuesta, financiera, visitas, registro, mailings, buzonDeDenuncias } = idTipoRed;
/**
 * The two lists differ on purpose-built cases: `registro` loses the identities page but keeps the
 * values, while `mailings` and `buzonDeDenuncias` lose the values but may keep the identities.
 */
const WITHOUT_IDENTITIES: number[] = [email, encuesta, financiera, visitas, registro];
const WITHOUT_VALUES: number[] = [email, encuesta, financiera, visitas, mailings, buzonDeDenuncias];

/**
 * A net without a type gives NaN, which matches no entry of the two lists above, so neither of
 * them hides a page for it.
 */
const typeOf = (net: NetRecord) => Number(net.tipoRed?.idTipoRed);

/**
 * The data page is present for every net, and the screen relies on that because its first active
 * view is 'data'. The values page takes just the net, so nothing on it goes through the draft or
 * the save below.
 */
function pagesOf(net: NetRecord, user: PersonRecord | null, form: FormProps<NetDraft>) {
  const DataForm = esRedEmail(net) ? EmailNetDataForm : NetDataForm;
  const isMine = esMiRedPersonal(net, user);
  const hasIdentities = canEditData(net) && !isMine && !WITHOUT_IDENTITIES.includes(typeOf(net));
  const images = (
    <ColumnWrapper>
      <NetImagesForm {...form} net={net} netName={net.nombre} />
    </ColumnWrapper>
  );
  return [
    { id: 'data', text: t('MSG_datos'), content: <DataForm {...form} net={net} /> },
    !isMine && { id: 'images', text: t('MSG_imagenes'), content: images },
    hasIdentities && { id: 'identities', text: t('MSG_identidades'), content: <NetIdentitiesForm {...form} /> },
    !WITHOUT_VALUES.includes(typeOf(net)) && {
      id: 'values',
      text: t('MSG_valores'),
      content: <NetValuesForm net={net} />,
    },
  ].filter((page) => !!page);
}

export function InfoNet({ route }: ScreenProps<'infoNet'>) {
  const given = route.params.net;
  const { idRed } = given;
  const user = useMe();
  const load = useLoad(getNetById, { idRed });
  // The stored net is the freshest, but a reload of the list leaves it in its short form.
  const read = load.data ?? given;
  // Stored fields win over the reading, but a field the stored net lacks survives from it: with
  // `descripcion` in the reading and not in the store, the merged net still has it.
  const net = { ...read, ...useNet(read).net };
  // Only what was touched is held, so the rest follows the net when that is read again.
  const [touched, setTouched] = useState<Touched>({});
  const [canEdit, setCanEdit] = useState(false);
  const [activeView, setActiveView] = useState('data');
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const { busy, submit } = useSubmit();
  // Counts touched keys and does not compare values, so a field typed back to its old value still
  // counts as edited.
  const isEdited = Object.keys(touched).length > 0;
  const allowLeaving = useLeaveGuard(isEdited, mayDiscard);
  const actions = useNetActions(net, submit, allowLeaving);

  useHeader({ toggleSidebar: actions.length ? () => setSidebarOpen(!sidebarOpen) : undefined });

  const draft = draftOver(net, touched);
  // A change of identities also records the net's own identities as they stand at that moment, so
  // the starting point travels with the edit even if the net is read again.
  const change = (fields: Partial<NetDraft>) =>
    setTouched((before) => ({
      ...before,
      ...fields,
      ...(fields.identities && { identitiesBefore: draftOf(net).identities }),
    }));

  // True just when the call succeeds and its answer is truthy. A successful call with a falsy
  // answer means the status was not changed, and that is the case told with the toast here.
  async function saveStatus() {
    const outcome = await submit(updateNetStatus({ idRed, estadoRed: draft.status }));
    if (outcome?.ok && !outcome.data) showToast(t('MVL_no_se_ha_podido_cambiar_el_estado_de_la_red'));
    return !!outcome?.ok && outcome.data;
  }

  // The order matters: the identity check may stop everything before anything is sent, then the
  // status goes, then the remaining changes. A refused status does not stop the others.
  async function save() {
    if (!(await mayLeaveOut(draft))) return;
    const changes = changesOf(net, draft);
    const hasNewStatus = draft.status !== getNetStatus(net).id;
    const statusHolds = !hasNewStatus || (await saveStatus());
    // Drops the refused status from the edits, so the draft falls back to the status of the net
    // while the other touched fields stay.
    if (!statusHolds) setTouched(({ status: _, ...others }) => others);
    // Stops when there is nothing left to do. A refused status with no other change ends here and
    // the screen stays open; an accepted one goes on, so that the final step can close the screen.
    if (!Object.keys(changes).length && !(hasNewStatus && statusHolds)) return;
    // Setting or unsetting `Unidireccionalidad` needs the password; without it the remaining
    // changes are not sent.
    const turns = changes.setUnidireccionalidad || changes.unsetUnidireccionalidad;
    if (turns && !(await confirmWithPassword({ infoText: t('MVL_introduzca_su_contrasena_para_cambiar_el_sentido') })))
      return;
    // Given a newer net, the touched fields are laid over that one and the differences taken
    // again, so that fields sent whole start from the latest content. Without one, the changes
    // worked out above are used.
    const saveOver = (newest: NetRecord | null) =>
      editNet({ idRed, ...(newest ? changesOf(newest, draftOver(newest, touched)) : changes) });
    // A mail net's account travels as one text, and so do the identities.
    const isWhole = changes.descripcion !== undefined || changes.identidades !== undefined;
    // Runs its callback after a successful edit. If the status was refused, the edits are cleared
    // and the net is read again, so the screen shows what really holds. Otherwise `allowLeaving`
    // must precede `goBack`, since the touched fields are still there and the guard would ask
    // about discarding them.
    await submit(isWhole ? overNewest(getNetById({ idRed }), saveOver) : saveOver(null), () => {
      if (!statusHolds) {
        setTouched({});
        return load.retry();
      }
      allowLeaving();
      goBack();
    });
  }

  const gone = t('MVL_la_red_ya_no_esta_disponible');
  // Tells two empty results apart: null data means the net no longer exists, while undefined data
  // means no reading has arrived yet.
  function body() {
    // What was typed outlives a reading in the background, whatever that brings.
    if (load.data === null && !isEdited) return <EmptyState icon="share-nodes" title={gone} />;
    // The short form lacks what the forms would send back, such as a mail net's account.
    if (!load.data && !isEdited && (load.failure || net.descripcion === undefined)) {
      return <NotLoaded load={load} icon="share-nodes" failureText={t('MVL_no_se_ha_podido_cargar_la_red')} />;
    }
    // Stays up for an edited form even if a new reading takes the editing right away, so typed
    // work can still be saved. The same button first turns editing on and then saves.
    const footer = (isEdited || (canEditData(net) && typeNetCanEditInApp.includes(typeOf(net)))) && (
      <FooterScreen
        confirmBtnText={t(canEdit ? 'MSG_guardar' : 'MSG_activar_edicion')}
        confirmBtnAction={canEdit ? save : () => setCanEdit(true)}
      />
    );
    return (
      <TabbedPages
        pages={pagesOf(net, user, { draft, change, canEdit })}
        activeView={activeView}
        onChangeView={setActiveView}
        footer={footer}
      />
    );
  }

  return (
    <SidebarWrapper
      open={sidebarOpen}
      closeDrawer={() => setSidebarOpen(false)}
      sidebarContent={<NetActions actions={actions} onChosen={() => setSidebarOpen(false)} />}
    >
      <View style={AppStyles.container}>
        <NetBar net={net} />
        <FailureNotice text={isEdited && load.data === null && gone} />
        {body()}
        {busy && <BusyCover />}
      </View>
    </SidebarWrapper>
  );
}
