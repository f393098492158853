/*
 * Turns a stored draft into the navigation destination of the composer that can continue it.
 * reopenDraft picks the way by the draft's kind: toActivity resolves the place through readPlace
 * and then the person, form and identity, while toMessage looks up the message or its recipients.
 * A failed read is returned as it is and ends the way. When something essential is gone the result
 * is ok but has no data, so the caller has to look at data before navigating.
 */
import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { Destination } from '@/core/navigation/params';
import { sameId } from '@/core/utils/sameId';
import { getActividad } from '@/features/activities/actions/reads';
import { getMessagesByIds } from '@/features/messages/actions';
import { getTemplatesFormByIds } from '@/features/nets/actions/formTemplates';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNetById } from '@/features/nets/actions/nets';
import { getUserById, getUsersByIds } from '@/features/people/actions/users';
import { type Choices, getIdentities, type Start } from '@/features/timeline/compose/choices';
import { type DraftRecord, isActivityDraft } from '@/features/timeline/drafts/DraftUtils';
import { drawnFromKept } from '@/features/timeline/drafts/unsentPictures';
import { DONE, type ServerAction, toldIfFails } from '@/service/callServer';

type Way = ServerAction<Destination | undefined>;

/**
 * The const assertion keeps ok as the literal true, which lets a check of ok separate these
 * results from failures.
 */
const found = <Result>(data: Result) => ({ ok: true, data }) as const;

const readPlace =
  ({ idActividad, idRed = 0, idGrupo }: DraftRecord): ServerAction<(Choices & Start) | undefined> =>
  async (dispatch) => {
    // With an activity, its own net and group are the place, and the draft's idRed and idGrupo are
    // not consulted.
    if (idActividad) {
      const read = await dispatch(getActividad({ idActividad }));
      if (!read.ok) return read;
      const activity = read.data;
      return activity ? found({ activity, selectedNet: activity.red, selectedGroup: activity.grupo }) : DONE;
    }
    const net = await dispatch(getNetById({ idRed }));
    if (!net.ok) return net;
    if (!net.data) return DONE;
    const groups = await dispatch(getGroupsByNet({ idRed }));
    if (!groups.ok) return groups;
    // The group may come out undefined here even though the result is ok. toActivity makes that
    // check, for both branches at once.
    return found({ selectedNet: net.data, selectedGroup: groups.data.find((group) => sameId(group.idGrupo, idGrupo)) });
  };

const toActivity =
  (draft: DraftRecord): Way =>
  async (dispatch, getState) => {
    const place = await dispatch(readPlace(draft));
    if (!place.ok) return place;
    // The empty fallback lets a place that is gone and a place without a group fall into the same
    // test below.
    const { selectedNet, selectedGroup, activity } = place.data ?? {};
    if (!selectedNet || !selectedGroup) return DONE;
    const idPersona = draft.idPersonaHiloPrivado;
    // A draft without another person gets DONE, whose data is undefined, so person can be read in
    // the same way in both cases further down.
    const person = idPersona ? await dispatch(getUserById({ idPersona })) : DONE;
    if (!person.ok) return person;
    // Without its other person, a private text would go to the whole group.
    if (idPersona && !person.data) return DONE;

    const idForm = draft.idFormularioPlantilla;
    const forms = idForm ? await dispatch(getTemplatesFormByIds({ idsPlantillasFormularios: [idForm] })) : undefined;
    // The comparison with false is deliberate in effect: forms is undefined when the draft has no
    // template, and that must not stop it, as a plain negation would.
    if (forms?.ok === false) return forms;

    const { user } = getState().user;
    const identities = getIdentities({ selectedNet, selectedGroup }, { user, activity });
    // An identity that is no longer among those on offer leaves this undefined, and the draft
    // still opens. The same holds for a template that is not returned, unlike the group and the
    // person, which are required.
    const selectedIdentity = identities.find(({ idIdentidad }) => idIdentidad === draft.idIdentidad);
    const params = {
      draft: { ...draft, texto: await drawnFromKept(user?.idPersona ?? 0, draft.texto ?? '') },
      activity,
      selectedNet,
      selectedGroup,
      selectedIdentity,
      selectedUserNewThread: person.data,
      selectedFormTemplate: forms?.data.templates[0],
    };
    return found<Destination>(['newActivity', params]);
  };

const toMessage =
  ({ publicId, timestamp, asunto, texto, adjuntos, idMensaje, destinatarios = [] }: DraftRecord): Way =>
  async (dispatch) => {
    // A null subject becomes undefined. The stored recipients stay in place for a draft tied to an
    // existing message, but are replaced by freshly read persons otherwise.
    const draft = {
      publicId,
      timestamp,
      title: asunto ?? undefined,
      content: texto,
      files: adjuntos,
      selectedUsers: destinatarios,
    };
    // Such a draft is of use only with its message, so if the read succeeds without returning one,
    // nothing opens.
    if (idMensaje) {
      const read = await dispatch(getMessagesByIds({ idsMensajes: [idMensaje] }));
      if (!read.ok) return read;
      const [message] = read.data;
      return message ? found<Destination>(['newMessage', { draft: { ...draft, message } }]) : DONE;
    }
    // Recipients 4, 7 and 9 are asked for in one request as '4,7,9'. A draft without recipients
    // skips the request and goes on with an empty list.
    const idsPersonas = destinatarios.map(({ idPersona }) => idPersona).join(',');
    const persons = idsPersonas ? await dispatch(getUsersByIds({ idsPersonas })) : found([]);
    return persons.ok
      ? found<Destination>(['newMessage', { draft: { ...draft, message: null, selectedUsers: persons.data } }])
      : persons;
  };

/** Reads what a draft belongs to, and gives its composer; nothing when that is gone. */
export function reopenDraft(draft: DraftRecord): Way {
  // Both ways are wrapped in toldIfFails, while a draft of neither kind resolves to DONE without
  // reading anything.
  if (isActivityDraft(draft)) return toldIfFails(toActivity(draft));
  return draft.idEntidad === typeEntities.mensaje ? toldIfFails(toMessage(draft)) : async () => DONE;
}
