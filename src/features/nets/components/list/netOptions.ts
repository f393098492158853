/*
 * Builds the menu of actions for one net and runs the chosen one. openNetOptions reads the user
 * from the store, shows the rows that netSelectorOptions allows for this net, then calls the
 * chosen row's run with a Scene holding all an action may need. Actions thus stay plain functions
 * that take their dispatch and screen callback from that argument. Some only navigate, others
 * write through dispatched thunks.
 */
import { idAccion, linksTypes, typeEntities } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import type { Dispatch, Thunk } from '@/core/store/store';
import { createLink } from '@/features/links/actions';
import { getTags } from '@/features/tags/actions';
import { editObjectTags } from '@/features/tags/selectTags';
import { tagType } from '@/features/tags/TagsUtils';
import { type TextKey, t } from '@/i18n';
import { getNetById } from '../../actions/nets';
import { deleteNotificationByNetAndGroup, setFavoriteNet, setHiddenNet, setMuteNet } from '../../actions/netWrites';
import * as NetUtils from '../../NetUtils';
import { netsSlice } from '../../netsSlice';
import type { NetRecord } from '../../records';

type Scene = { net: NetRecord; user: PersonRecord | null; dispatch: Dispatch; showAsRead: (read: boolean) => void };

/**
 * The screen shows the net as read before the server has answered, and this is taken back if the
 * request fails. Declining the question leaves everything as it was.
 */
async function markAsRead({ net: { idRed }, dispatch, showAsRead }: Scene) {
  const question = t('MSG_marcar_todas_las_actividades_de_la_red_como_leidas_PREGUNTA');
  if (!(await confirm(t('MSG_marcar_como_leidas'), question, { cancelable: false }))) return;
  showAsRead(true);
  if (!(await dispatch(deleteNotificationByNetAndGroup({ idRed }))).ok) showAsRead(false);
}

async function createMailShortcut({ net: { idRed, nombre }, dispatch }: Scene) {
  const link = { idTipoEnlace: linksTypes.desktopIcon, idEntidad: typeEntities.red, idAccion: idAccion.print, nombre };
  // The target net travels as a JSON string: for idRed 7, params is {"idRed":7}. The confirmation
  // appears only on success.
  const outcome = await dispatch(createLink({ ...link, params: JSON.stringify({ idRed }) }));
  if (outcome.ok) void showAlert(t('MSG_atencion'), t('MVL_acceso_directo_al_escritorio_quelva_DESC'));
}

/**
 * Personal and shared tags are edited separately but stored in one array. The kind is asked first,
 * only tags of that kind go to the editor, and the result is joined with the untouched other kind.
 */
async function editTags({ net, dispatch }: Scene) {
  const kind = await chooseOption([
    { id: 'etiquetas-personales', name: t('MSG_etiquetas_personales'), icon: menuIcon('tags'), compartido: false },
    { id: 'etiquetas-compartidas', name: t('MSG_etiquetas_compartidas'), icon: menuIcon('user-tag'), compartido: true },
  ]);
  if (!kind) return;
  const { compartido } = kind;
  const { idRed, entorno } = net;
  const tagsObj = net.tagsObj ?? [];
  const edited = await dispatch(
    editObjectTags({
      tipo: tagType.nets,
      suggestionsType: tagType.nets,
      idObjeto: idRed,
      idEntornoObjeto: entorno?.idEntorno,
      compartido,
      tags: tagsObj.filter((own) => !!own.compartido === compartido),
      canAddTags: compartido ? NetUtils.canCreateSharedTags(net) : NetUtils.canCreateTags(net),
    }),
  );
  // The edited tags replace all earlier ones of their kind. With personal a and b and shared c,
  // editing the personal ones to just b gives c, b. Dropping the first spread would lose the other
  // kind from the store.
  const all = [
    ...tagsObj.filter((own) => !!own.compartido !== compartido),
    ...edited.map(({ tag }) => ({ tag, compartido })),
  ];
  // The store gets the merged tags at once. The net and the tag list are then requested again
  // without waiting, so the menu action finishes before those answers arrive.
  dispatch(netsSlice.actions.NETS_EDIT_NET_SUCCESS({ net: { idRed, tagsObj: all } }));
  void dispatch(getNetById({ idRed }));
  void dispatch(getTags({ tipo: tagType.nets }));
}

/**
 * The shown entry is judged by truthiness alone, which is why it is unknown: record flags and
 * permission results can be combined without conversion.
 */
type Row = [id: string, text: TextKey, icon: GlyphName, shown: unknown, run: (scene: Scene) => unknown];

/**
 * Opposite actions are two rows with complementary conditions, so at most one of each pair
 * appears. A net that may be muted and already is offers only activar-notificaciones.
 */
export function netSelectorOptions(net: NetRecord, user: PersonRecord | null) {
  const { idRed, favorita, oculta, silenciada } = net;
  // The user's own personal net can be neither hidden nor shown again from this menu, whatever
  // canHide says.
  const hides = NetUtils.canHide(net) && !NetUtils.esMiRedPersonal(net, user);
  const [favours, mutes, hasMail] = [
    NetUtils.canSetFavorite(net),
    NetUtils.canMuteNotifications(net),
    NetUtils.canOpenClientEmail(net),
  ];
  // One function serves both rows of a pair, since it sends the reverse of the flag. That flag is
  // the one the net had when the menu was built, so the request matches the text that was tapped.
  const flipFavorite = ({ dispatch }: Scene) => dispatch(setFavoriteNet({ idRed, favorite: !favorita }));
  const flipHidden = ({ dispatch }: Scene) => dispatch(setHiddenNet({ idRed, hidden: !oculta }));
  const flipMute = ({ dispatch }: Scene) => dispatch(setMuteNet({ idRed, mute: !silenciada }));
  const newLink = () => push('newLink', { entity: net, idEntity: typeEntities.red, idAction: idAccion.abrir });
  // biome-ignore format: a table
  const rows: Row[] = [
    ['info', 'MSG_informacion_de_la_red', 'info-circle', NetUtils.canSeeInfo(net), () => push('infoNet', { net })],
    ['favorita', 'MVL_marcar_como_favorita', 'star', favours && !favorita, flipFavorite],
    ['no-favorita', 'MVL_desmarcar_como_favorita', 'star', favours && favorita, flipFavorite],
    ['correo', 'MSG_abrir_cliente_de_correo', 'at', hasMail, () => push('emailClient', { net })],
    ['leer', 'MSG_marcar_como_leida', 'check', NetUtils.canSetLikeReaded(net), markAsRead],
    ['crear-enlace', 'MSG_crear_enlace_a_red', 'share-alt', NetUtils.canCreateLink(net), newLink],
    ['crear-enlace-email', 'MSG_crear_enlace_a_correo_electronico', 'share-alt', hasMail, createMailShortcut],
    ['ocultar', 'MSG_ocultar', 'eye-slash', hides && !oculta, flipHidden],
    ['desocultar', 'MSG_desocultar', 'eye-slash', hides && oculta, flipHidden],
    ['silenciar-notificaciones', 'MSG_silenciar_notificaciones', 'volume-mute', mutes && !silenciada, flipMute],
    ['activar-notificaciones', 'MSG_activar_notificaciones', 'volume-up', mutes && silenciada, flipMute],
    ['etiquetas', 'MSG_etiquetas', 'tags', NetUtils.canCreateTags(net) || NetUtils.canCreateSharedTags(net), editTags],
  ];
  // Filters and converts in one pass: a row becomes a one-element array or an empty one. The run
  // function stays on the option, so the choice can be executed without looking it up by id.
  return rows.flatMap(([id, text, glyph, shown, run]) =>
    shown ? [{ id, name: t(text), icon: menuIcon(glyph), run }] : [],
  );
}

export const openNetOptions =
  (net: NetRecord, showAsRead: Scene['showAsRead']): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { user } = getState().user;
    // A dismissed sheet gives no option, and the optional call then does nothing. The promise
    // settles only after the chosen action has, including any question it asks.
    await (await chooseOption(netSelectorOptions(net, user)))?.run({ net, user, dispatch, showAsRead });
  };
