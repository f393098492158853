/*
 * Lists the settings in three groups: the person's own data, the account and its security, and
 * leaving or help. Most rows push a screen. Those that act on the spot have no chevron, and both
 * ask for confirmation first. Some rows depend on the person's record or on development mode.
 */
import { openOutside } from '@/components/ui/outside/openOutside';
import { confirm } from '@/components/ui/overlays/confirm';
import { RowGroup } from '@/components/ui/screen/RowGroup';
import { AppConfig } from '@/core/AppConfig';
import { webHost } from '@/core/hosts';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { canSeeMyPayrollOption, canUpdatePersonalStatus } from '@/core/utils/UserUtils';
import { leaveForLogin } from '@/features/session/actions/signOut';
import { t } from '@/i18n';
import { ContactCardOption } from './ContactCardOption';
import { Option } from './Option';

/**
 * Nothing is cancelled here: after a yes, a web page opens outside, where the request goes on. A
 * no ends it without a trace.
 */
async function requestCancellation() {
  const message = t('MSG_va_a_solicitar_la_baja_de_su_usuario_de_quelva');
  if (await confirm(t('MSG_solicitar_baja_de_usuario'), message, { cancelable: false })) {
    // The host is read at the moment of the press, so the page belongs to the host in use then.
    openOutside(`${webHost()}/solicitarBaja?appRef=Quelva`);
  }
}

/**
 * The question can't be dismissed by a tap beside it, so it takes a clear choice. Only a yes
 * leaves for the login.
 */
async function signOut() {
  if (await confirm(t('MSG_cerrar_sesion'), '', { cancelable: false })) leaveForLogin();
}

/**
 * Expects a loaded record, as it reads the person's rights from it without a null check. The
 * rights are read again on each render, so a reloaded record adds or removes rows.
 */
export function Options({ user }: { user: PersonRecord }) {
  // `!!` matters for `interno` and `gestor`: React Native would try to draw a bare 0 or an empty
  // string, whereas false draws nothing. Development mode shows both contact card rows whatever
  // the record says. The two other conditional rows depend on the person alone.
  return (
    <>
      <RowGroup>
        {canUpdatePersonalStatus(user) && (
          <Option name={t('MSG_estado_personal')} icon="badge-check" action={() => push('personalStatus')} />
        )}
        <Option name={t('MSG_perfil')} icon="user" action={() => push('profile')} />
        {!!(AppConfig.isDevMode || user.interno) && <ContactCardOption />}
        {!!(AppConfig.isDevMode || user.gestor) && (
          <Option
            name={t('MVL_configurar_tarjetas_de_contacto')}
            icon="id-card"
            action={() => push('contactCardList')}
          />
        )}
        {canSeeMyPayrollOption(user) && (
          <Option name={t('MSG_mi_nomina')} icon="coins" action={() => push('myPayroll')} />
        )}
        <Option name={t('MSG_habilidades_USUARIO')} icon="puzzle-piece" action={() => push('skills')} />
        <Option name={t('MSG_mis_horarios')} icon="calendar-alt" action={() => push('schedules')} />
      </RowGroup>
      <RowGroup>
        <Option name={t('MSG_seguridad')} icon="shield-alt" action={() => push('security')} />
        <Option name={t('MSG_configurar_notificaciones')} icon="bells" action={() => push('setupAlerts')} />
        <Option name={t('MSG_cuentas_vinculadas')} icon="user-plus" action={() => push('switchAccount')} />
        <Option name={t('MSG_enlaces')} icon="link" action={() => push('links')} />
        <Option name={t('MSG_certificados_y_firma')} icon="certificate" action={() => push('certificates')} />
        <Option name={t('MSG_sesiones_abiertas')} icon="phone-laptop" action={() => push('sessions')} />
        <Option name={t('MSG_configuracion_avanzada')} icon="cogs" action={() => push('advanceConfiguration')} />
      </RowGroup>
      <RowGroup>
        <Option
          name={t('MSG_solicitar_baja_de_usuario')}
          icon="user-slash"
          chevron={false}
          action={requestCancellation}
        />
        <Option name={t('MSG_ayuda')} icon="question-circle" action={() => push('help')} />
        <Option name={t('MSG_cerrar_sesion')} icon="sign-out" chevron={false} action={signOut} />
      </RowGroup>
    </>
  );
}
