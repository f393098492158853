/*
 * Reads the organisation's skills and those of a person, and saves what the signed-in person
 * ticked. `updateOwnSkills` compares the ticks with the person's list in the store, sends one
 * addition or removal per difference, and reads the list again. Each of these saves carries a
 * `lookUp` that tells from a new reading of that list whether the change has been made.
 */
import { watchSession } from '@/core/sessionScope';
import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, DONE, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { soon } from '@/service/soon';
import type { PersonSkillRecord, SkillRecord } from '../records';
import { skillsSlice } from '../skillsSlice';

const { actions } = skillsSlice;

export const getSkillsEntorno = () =>
  callServer(
    'habilidades_getHabilidadesDeEntorno',
    {},
    {
      pick: (answer?: { habilidades?: SkillRecord[] }) => answer?.habilidades ?? [],
      store: (skills) => actions.SKILLS_GET_SKILLS_SUCCESS({ skills }),
    },
  );

/**
 * The id also travels with the action, because the slice holds the lists by person and the picked
 * answer is a bare list.
 */
export const getSkillsByUser = ({ idUser }: { idUser: Id }) =>
  callServer(
    'habilidades_getHabilidadesDePersona',
    { idPersonaHabilidades: idUser },
    {
      pick: (answer?: { habilidades?: PersonSkillRecord[] }) => answer?.habilidades ?? [],
      store: (skills) => actions.SKILLS_GET_USER_SUCCESS({ idUser, skills }),
    },
  );

/**
 * An addition is recognised by the catalogue id, since the id of the person's own entry is not
 * known before the server has made it.
 */
const addSkillUser = (idUser: Id, { idEntornoHabilidad }: Pick<SkillRecord, 'idEntornoHabilidad'>) =>
  saveOnServer(
    'habilidades_addHabilidadPersona',
    { idEntornoHabilidad },
    {
      repeatable: true,
      lookUp: found(getSkillsByUser({ idUser }), (skills) =>
        skills.some((skill) => sameId(skill.idEntornoHabilidad, idEntornoHabilidad)),
      ),
    },
  );

/**
 * Takes the id of the person's own entry, not the catalogue id, so the caller needs the claim from
 * the list. The removal counts as done when no skill in the list carries that id any more.
 */
const deleteSkillUser = (idUser: Id, { idPersonaHabilidad }: Pick<PersonSkillRecord, 'idPersonaHabilidad'>) =>
  saveOnServer(
    'habilidades_deleteHabilidadPersona',
    { idPersonaHabilidad },
    {
      repeatable: true,
      lookUp: found(
        getSkillsByUser({ idUser }),
        (skills) => !skills.some((skill) => sameId(skill.idPersonaHabilidad, idPersonaHabilidad)),
      ),
    },
  );

/** The skills that the person has ticked or unticked, by catalogue id. */
export type SkillTicks = Readonly<Record<number, boolean>>;

/**
 * Sends what differs from the signed-in person's list and fails when any of it does. The list is read again
 * after a failure too, so that another try sends only what is still missing.
 */
export const updateOwnSkills =
  (idUser: Id, ticks: SkillTicks): ServerAction =>
  async (dispatch, getState) => {
    // A list that was never read counts as empty: ticked skills are then sent as additions, and
    // unticked ones are passed over, as there is no claim to delete.
    const claims = getState().skills.skills[idUser] ?? [];
    // Whole-number keys come in ascending order.
    const touched = Object.entries(ticks).map(([id, ticked]) => ({
      idEntornoHabilidad: Number(id),
      ticked,
      claim: claims.find(({ idEntornoHabilidad }) => Number(idEntornoHabilidad) === Number(id)),
    }));
    // With claims on 3 and 5, the ticks {3: true, 5: false, 9: true} add 9 and remove 5. Skill 3
    // is ticked and already claimed, so nothing is sent for it.
    const calls = [
      ...touched.filter(({ ticked, claim }) => ticked && !claim).map((skill) => addSkillUser(idUser, skill)),
      ...touched.flatMap(({ ticked, claim }) => (!ticked && claim ? [deleteSkillUser(idUser, claim)] : [])),
    ];
    // Nothing differs, so this succeeds without a save or a new reading.
    if (calls.length === 0) return DONE;

    // Taken before the wait, so that a session that ends meanwhile is noticed and the former
    // person's list is not asked for.
    const sameSession = watchSession();
    const outcomes = await Promise.all(calls.map((call) => dispatch(call)));
    if (sameSession()) await dispatch(soon(getSkillsByUser({ idUser })));
    // Reports the first failure in the order of the calls, additions before removals, not in the
    // order of arrival. The outcome of reading the list again does not count.
    return outcomes.find(({ ok }) => !ok) ?? DONE;
  };
