/*
 * Works out what a person may do with a net and draws it as sidebar items. useNetActions builds a
 * table of rows and keeps those whose predicate accepts the net; NetActions draws the rows it is
 * given. Deleting, leaving and cloning ask for consent, then run through `submit` with a callback
 * for success, while the other rows just open a screen.
 */
import { useNavigation } from '@react-navigation/native';
import { ScrollView } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirm } from '@/components/ui/overlays/confirm';
import { showToast } from '@/components/ui/overlays/showToast';
import type { useSubmit } from '@/components/ui/screen/useSubmit';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { type TextKey, t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { leaveNet } from '../../actions/members';
import { getNetById, getNets } from '../../actions/nets';
import { cloneNet, deleteNet } from '../../actions/netWrites';
import * as NetUtils from '../../NetUtils';
import type { NetRecord } from '../../records';

/** Once the server has made the copy, a failure to read it is no failure: another try would make a second copy. */
const cloneAndRead =
  ({ idRed }: NetRecord): ServerAction<NetRecord | null> =>
  async (dispatch) => {
    const cloned = await dispatch(cloneNet({ idRed }));
    // Only a failure of the copying itself reaches the caller as a failure.
    if (!cloned.ok) return cloned;
    // Awaited, because the caller opens the copy's timeline with this record.
    const copy = await dispatch(getNetById({ idRed: cloned.data }));
    // Not awaited: the list is refreshed in the background, and its outcome doesn't change the
    // result.
    void dispatch(getNets({ simplificado: 1 }));
    // Null covers both a failed read and a net that wasn't found; clone() then shows a toast
    // instead of opening the copy.
    return { ok: true, data: copy.ok ? copy.data : null };
  };

/**
 * `id` doubles as the React key, and `allows` is used once, to filter the table. What `run`
 * returns is ignored.
 */
type Row = [id: string, text: TextKey, icon: GlyphName, allows: (net: NetRecord) => boolean, run: () => unknown];

/** What the person may do with a net, for the sidebar of its information. */
export function useNetActions(
  net: NetRecord,
  submit: ReturnType<typeof useSubmit>['submit'],
  allowLeaving: () => void,
) {
  const navigation = useNavigation<ScreenProps<'infoNet'>['navigation']>();
  const me = useMe();
  const { idRed } = net;
  const agrees = (text: TextKey) => confirm(t(text), '', { cancelable: false });

  // Goes back past screens that belong to a net the person no longer has. With the routes home,
  // timeline of net 7, information of net 7, it pops two and lands on home; with another screen or
  // another net's timeline below, it pops one.
  function leaveScreen() {
    const below = navigation.getState().routes.at(-2);
    // The route name is checked first, since the cast to `net` suits only the parameters of a
    // timeline.
    const netBelow = below?.name === 'timeline' ? (below.params as { net?: NetRecord } | undefined)?.net : undefined;
    // Must come before the pop, so that the caller has allowed the departure by the time it
    // happens.
    allowLeaving();
    navigation.pop(sameId(netBelow?.idRed, idRed) ? 2 : 1);
  }

  async function remove() {
    const infoText = t('MSG_introduzca_su_contrasena_para_eliminar_la_red');
    // The password is asked for only after the first question is accepted, as `||` stops at a
    // refusal. Declining either one ends here with nothing sent.
    if (!(await agrees('MSG_eliminar_red')) || !(await confirmWithPassword({ infoText }))) return;
    await submit(deleteNet({ idRed, idEntorno: net.entorno?.idEntorno }), leaveScreen);
  }

  async function leave() {
    // Leaving is sent as a removal in which the person removed is oneself.
    const who = { idPersonaEliminada: me?.idPersona, idEntornoPersonaEliminada: me?.entorno?.idEntorno };
    if (await agrees('MSG_abandonar_red')) await submit(leaveNet({ idRed, ...who }), leaveScreen);
  }

  async function clone() {
    if (!(await agrees('MSG_clonar_red'))) return;
    // `replace` takes the original's information screen off the stack, so going back from the copy
    // doesn't return to it. Without a record to open, the person stays here and is told that the
    // net was created.
    await submit(cloneAndRead(net), (copy) =>
      copy ? navigation.replace('timelineNet', { net: copy }) : showToast(t('MSG_red_creada_EXCLAMACION')),
    );
  }

  const groupsText = NetUtils.esRedMailings(net) ? 'MSG_campanas_de_la_red' : 'MSG_grupos_de_la_red';
  // biome-ignore format: a table
  const rows: Row[] = [
    ['groups-net', groupsText, 'dot-circle', NetUtils.canCreateGroups, () => push('groupsNet', { net })],
    ['delete-net', 'MSG_eliminar_red', 'trash-alt', NetUtils.canDelete, remove],
    ['leave-net', 'MSG_abandonar_red', 'door-open', NetUtils.canLeave, leave],
    ['transfer-net', 'MSG_transferir_red', 'exchange-alt', NetUtils.canTransfer, () => push('transferNet', { net })],
    ['clone-net', 'MSG_clonar_red', 'clone', NetUtils.canClone, clone],
    ['users-net', 'MSG_ver_integrantes_de_la_red', 'users', NetUtils.canInvite, () => push('infoMembersNet', { net })],
    ['invite-users-net', 'MSG_gestionar_integrantes_RED', 'users', NetUtils.canInvite, () => push('inviteMembersNet', { net })],
    ['suggest-users-net', 'MSG_sugerir_integrantes_de_la_red', 'users', NetUtils.canSuggestInvitation, () => push('suggestMembersNet', { net })],
  ];
  // Keeps the order of the table, so moving a row there moves it in the sidebar.
  return rows.filter(([, , , allows]) => allows(net));
}

/**
 * Expects rows already filtered by useNetActions: the predicate is skipped here, not checked
 * again.
 */
export function NetActions({ actions, onChosen }: { actions: Row[]; onChosen: () => void }) {
  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_acciones')} />
      {actions.map(([id, text, icon, , run]) => (
        <SidebarItem
          key={id}
          id={id}
          name={t(text)}
          iconName={icon}
          hasCheck={false}
          action={() => {
            // The caller hears of the choice before the action starts, so its response comes ahead
            // of any dialog or screen the action opens.
            onChosen();
            run();
          }}
        />
      ))}
    </ScrollView>
  );
}
