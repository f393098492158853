/*
 * A button that opens a menu of what may be done with a visit: edit it, finish it, send its email
 * again or cancel it. Each entry of `OPERATIONS` carries its own permission test, texts and `run`,
 * and `choose` takes them through the same path: filter, menu, warning, run. The component's one
 * `submit` is handed to `run`, so the button shows as busy for whichever operation is under way.
 */
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import type { ActivityRecord } from '@/features/activities/records';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { cancelVisit, finishVisit, getVisitaById, resendEmailVisit } from './actions';
import { canCancelarVisita, canEditarVisitas, canFinalizarVisita, canReenviarEmailVisita } from './VisitsUtils';
import { parseVisitData } from './visitData';

type Submit = ReturnType<typeof useSubmit>['submit'];

/**
 * A new operation needs only another entry in `OPERATIONS`; `choose` has no case for any
 * particular one.
 */
type Operation = {
  id: string;
  offered: (activity: ActivityRecord) => boolean;
  text: TextKey;
  glyph: GlyphName;
  warning: TextKey;
  accept: TextKey;
  /**
   * It receives `submit` as an argument because the entries are built outside the component, where
   * no hook can be called.
   */
  run: (activity: ActivityRecord, submit: Submit) => unknown;
};

/**
 * Builds a `run` that submits the action and then shows `done`, but only if the result is ok.
 * After a failure no message comes from here.
 */
const andTell =
  (action: (activity: ActivityRecord) => ServerAction, done: TextKey): Operation['run'] =>
  // A finished visit leaves its group, and this button with it: the outcome is told all the same.
  async (activity, submit) =>
    (await submit(action(activity)))?.ok && showAlert('', t(done));

/**
 * The visit is fetched at the press, so the form opens with what the server holds and not with
 * what the activity on the screen says.
 */
const edit: Operation['run'] = (activity, submit) =>
  submit(
    getVisitaById({ idActividad: activity.idActividad, idComentario: activity.comentarios?.[0]?.idComentario }),
    (visit) => {
      // The form needs parsed data to start from. If the text is missing or is not valid JSON,
      // this is undefined and no form opens.
      const visitData = parseVisitData(visit?.texto);
      if (visitData) push('newVisit', { visit: { ...visit, visitData }, activity });
    },
  );

/**
 * The menu lists the permitted entries in this order.
 */
const OPERATIONS: Operation[] = [
  {
    id: 'edit',
    offered: canEditarVisitas,
    text: 'MSG_editar_visita',
    glyph: 'pencil',
    warning: 'MSG_editar_la_visita_no_reenviara_el_email_automaticamente_con_los_datos_editados',
    accept: 'MSG_editar',
    run: edit,
  },
  {
    id: 'finish',
    offered: canFinalizarVisita,
    text: 'MSG_dar_por_finalizada_la_visita',
    glyph: 'circle-check',
    warning: 'MSG_finalizar_la_visita_la_movera_al_grupo_historico_de_visitas',
    accept: 'MSG_finalizar',
    run: andTell(finishVisit, 'MSG_visita_finalizada'),
  },
  {
    id: 'sendEmail',
    offered: canReenviarEmailVisita,
    text: 'MSG_reenviar_email',
    glyph: 'paper-plane-top',
    warning: 'MSG_desea_reenviar_el_email_con_el_codigo_qr_PREGUNTA',
    accept: 'MSG_reenviar__MEETING',
    run: andTell(resendEmailVisit, 'MSG_email_enviado'),
  },
  {
    id: 'cancel',
    offered: canCancelarVisita,
    text: 'MSG_cancelar_la_visita',
    glyph: 'xmark',
    warning:
      'MSG_cancelar_la_visita_enviara_un_email_informativo_avisando_de_la_cancelacion_y_la_movera_al_grupo_historico_de_visitas',
    accept: 'MSG_cancelar_la_visita',
    run: andTell(cancelVisit, 'MSG_visita_cancelada'),
  },
];

/** Stands under an activity for which `showVisitOptions` holds. */
export function VisitButtonActions({ activity }: { activity: ActivityRecord }) {
  const { busy, submit } = useSubmit();

  async function choose() {
    // Permissions are tested when the button is pressed. Each option is the operation itself with
    // a name and an icon added, so the chosen one still has its `warning`, `accept` and `run`.
    const chosen = await chooseOption(
      OPERATIONS.filter(({ offered }) => offered(activity)).map((operation) => ({
        ...operation,
        name: t(operation.text),
        icon: menuIcon(operation.glyph),
      })),
    );
    // Closing the menu without a choice or declining the warning ends it here, before anything is
    // sent.
    if (
      chosen &&
      (await confirm(t('MSG_atencion'), t(chosen.warning), { acceptText: t(chosen.accept), cancelable: false }))
    ) {
      chosen.run(activity, submit);
    }
  }

  return (
    <Button
      type="outline"
      title={t('MSG_mostrar_acciones_de_la_visita')}
      busy={busy}
      onPress={choose}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({ button: { alignSelf: 'center', marginVertical: 10 } });
