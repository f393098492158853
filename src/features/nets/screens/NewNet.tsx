/*
 * Creates a net from a tabbed form and then offers to open it. The net types come from the store,
 * or are loaded first if there are none. Typed values are held apart from the defaults, and the
 * draft that the forms, the checks and the save use joins the two. Creating runs through
 * validation, the identity check and the call, after which an alert leads on to one of two
 * screens.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { getTypesOfNets } from '@/features/entities/actions';
import { t } from '@/i18n';
import { hasReason } from '@/service/errors/errorTexts';
import { addNet } from '../actions/netWrites';
import { ColumnWrapper } from '../components/forms/formParts';
import { mayLeaveOut } from '../components/forms/identityForms';
import { EmailNetForm } from '../components/forms/mailForms';
import { NetImagesForm } from '../components/forms/NetImagesForm';
import { emptyNet, type NewNetDraft, newNetParams } from '../components/forms/netDraft';
import { AdvancedNetForm, NetForm } from '../components/forms/newNetForms';
import { idTipoRed } from '../NetUtils';
import type { NetRecord } from '../records';

export function NewNet({ navigation }: ScreenProps<'newNet'>) {
  const me = useMe();
  const types = useAppSelector(({ entities }) => entities.typesOfNets);
  const firstOwner = useAppSelector(({ entities }) => entities.typesOfOwners?.[0]?.idPropietario);
  const load = useLoad(types?.length ? undefined : getTypesOfNets);
  // Kept as the reference object for the leave guard. `typed` starts as this same object and each
  // change builds a new one, so comparing identities tells whether anything was touched, even if a
  // value was typed back.
  const [untouched] = useState(emptyNet);
  const [typed, setTyped] = useState(untouched);
  const [activeView, setActiveView] = useState('details');
  const { busy, submit } = useSubmit();
  const allowLeaving = useLeaveGuard(typed !== untouched, mayDiscard);

  // Blocks the form just while there are no types and the load is running or has failed. It stands
  // below all the hooks, which must run in the same order on every render.
  if (!types && (load.loading || load.failure)) {
    return <NotLoaded load={load} icon="share-nodes" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  }

  // Defaults are filled in on each render and not written into `typed`. They can therefore arrive
  // late with the lists, and they do not count as an edit that the leave guard would ask about.
  const draft = {
    ...typed,
    idTipoRed: typed.idTipoRed ?? Number(types?.[0]?.idTipoRed),
    idPropietario: typed.idPropietario ?? firstOwner,
  };
  const form = { draft, change: (fields: Partial<NewNetDraft>) => setTyped((before) => ({ ...before, ...fields })) };
  const isMail = draft.idTipoRed === idTipoRed.email;

  // Lifts the guard first, because the typed values are still there and would otherwise bring up
  // the discard question after a successful save.
  function offerToOpen(net: NetRecord | null) {
    allowLeaving();
    // Returns the press handler for a route. Replacing the screen keeps the finished form out of
    // the way back; when the call brought no net, both buttons simply go back.
    const goTo = (route: 'timelineNet' | 'infoNet') => () =>
      net ? navigation.replace(route, { net }) : navigation.goBack();
    const buttons = [
      { text: t('MSG_abrir_red'), onPress: goTo('timelineNet') },
      { text: t('MSG_ver_gestion_red'), onPress: goTo('infoNet') },
    ];
    // Not cancelable, so the user leaves through one of the two buttons and cannot fall back onto
    // a form already sent.
    void showAlert(t('MSG_red_creada_EXCLAMACION'), '', buttons, { cancelable: false });
  }

  // `newNetParams` gives either the parameters or, as a string, the key of the text that says what
  // is wrong. In the second case the advanced page is brought up and nothing is sent.
  async function create() {
    const params = newNetParams(draft);
    if (typeof params === 'string') {
      setActiveView('advanced');
      return void showAlert(t('MSG_atencion'), t(params));
    }
    if (!(await mayLeaveOut(draft))) return;
    const creator = { idPersonaCreador: me?.idPersona, idEntorno: me?.entorno?.idEntorno };
    const outcome = await submit(addNet({ ...params, ...creator }), offerToOpen);
    // Compares with false because `submit` may give no outcome at all, which is not a failure to
    // report. Just failures with a reason get this alert.
    if (outcome?.ok === false && hasReason(outcome.failure)) {
      void showAlert(isMail ? t('MSG_error') : '', outcome.failure.text);
    }
  }

  // Images are editable from the start here, since a new net has no separate step to turn editing
  // on.
  const look = (
    <ColumnWrapper>
      <SwitchForm
        id="favorita"
        label={t('MSG_hacer_red_favorita')}
        horizontal
        value={draft.favorita}
        onValueChange={(_, favorita) => form.change({ favorita })}
      />
      <NetImagesForm {...form} canEdit netName={draft.nombre} />
    </ColumnWrapper>
  );
  // The type picked on the first page decides the second: mail nets get their own form, and
  // `documentacion` nets have no advanced page.
  const pages = [
    { id: 'details', text: t('MSG_tab_detalles_tarea__TAREAS'), content: <NetForm {...form} types={types ?? []} /> },
    {
      id: 'advanced',
      text: t('MSG_avanzado'),
      content: isMail ? <EmailNetForm {...form} /> : <AdvancedNetForm {...form} />,
    },
    { id: 'custom', text: t('MSG_personalizar'), content: look },
  ].filter(({ id }) => id !== 'advanced' || draft.idTipoRed !== idTipoRed.documentacion);

  // The create button stays disabled while the name is blank, and a name of spaces alone counts as
  // blank because it is trimmed first.
  return (
    <View style={AppStyles.container}>
      <TabbedPages
        pages={pages}
        activeView={activeView}
        onChangeView={setActiveView}
        footer={
          <FooterScreen
            confirmBtnText={t('MSG_crear_red')}
            confirmBtnAction={create}
            confirmBtnDisabled={!draft.nombre.trim()}
          />
        }
      />
      {busy && <BusyCover />}
    </View>
  );
}
