/*
 * Keeps each person's unfinished texts in memory, as one list per person inside the world's state.
 * Reading goes through draftsOf, while saving and deleting build a new list and put it back in the
 * map. After either change the owner is sent a push with the draft's public id, not its content.
 */
import { DAY, HOUR } from '../../core/clock';
import { type Feature, method } from '../../core/feature';
import { record, text } from '../../core/params';
import { defineState, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { demoNets } from '../nets/demoNets';
import { demoActivities } from './demoActivities';

/**
 * The client decides the fields of a draft; the server relies on `publicId` alone to recognise it.
 */
type Draft = Record<string, unknown> & { publicId: string };

function demoDrafts({ createdAt }: World): Draft[] {
  const lake = { idRed: demoNets.lake, nombreRed: 'Casa del Lago', idEntidad: 3, idActividad: 0, adjuntos: [] };
  // biome-ignore format: a table
  return [
    { ...lake, publicId: 'draft_nuevaActividad_1_4_B1', idGrupo: 4, nombreGrupo: 'Estructura', timestamp: createdAt - 2 * HOUR, titulo: 'Cálculo del voladizo', texto: '<p>Con el nuevo canto de viga, la flecha queda en</p>' },
    { ...lake, publicId: `draft_nuevaActividad_1_2_${demoActivities.six}`, idEntidad: 4, idActividad: demoActivities.six, idGrupo: 2, nombreGrupo: 'Proyecto básico', timestamp: createdAt - DAY, titulo: '', texto: '<p>Lo reviso esta tarde y os digo.</p>' },
    { publicId: 'draft_nuevoMensaje_B2', idEntidad: 8, idMensaje: 0, adjuntos: [], timestamp: createdAt - 3 * DAY, asunto: 'Vacaciones de agosto', texto: '<p>Hola, Beatriz: quería consultarte las fechas.</p>', destinatarios: [{ idPersona: 12 }] },
    // Its group has been deleted since.
    { ...lake, publicId: 'draft_nuevaActividad_1_99_B3', idGrupo: 99, nombreGrupo: 'Embarcadero', timestamp: createdAt - 20 * DAY, titulo: 'Permiso de la Confederación', texto: '<p>Falta el informe de ribera.</p>' },
  ].map((draft, index) => ({ ...draft, idBorrador: index + 1 }));
}

/**
 * Only the manager starts with drafts; anyone else gets an entry on their first save or delete.
 */
const draftsByPerson = defineState((world) => new Map([[accounts.manager.idPersona, demoDrafts(world)]]));

/**
 * The empty list for a person without an entry is not stored, so adding to it would be lost. Write
 * through the map.
 */
export const draftsOf = (world: World, idPersona: number) => draftsByPerson(world).get(idPersona) ?? [];

export const draftMethods: Feature['methods'] = {
  borradores_listBorradores: method({}, ({ world, me }) => ({ borradores: draftsOf(world, me.idPersona) })),

  borradores_saveBorrador: method({ id: text, doc: record }, ({ world, me, push }, { id, doc }) => {
    const drafts = draftsOf(world, me.idPersona);
    const earlier = drafts.find(({ publicId }) => publicId === id);
    // The parameter's id wins over one inside `doc`, and a draft saved again keeps its number.
    // Demo drafts have 1 to 4.
    const borrador = { ...doc, publicId: id, idBorrador: earlier?.idBorrador ?? world.newId() };
    // The saved draft moves to the end of the list. When there was no earlier one, the filter
    // removes nothing.
    draftsByPerson(world).set(me.idPersona, [...drafts.filter((draft) => draft !== earlier), borrador]);
    push.toPerson(me.idPersona, { tipo: 'borradores', subtipo: 'saveBorrador', data: { publicId: id } });
    return { borrador };
  }),

  borradores_deleteBorrador: method({ id: text }, ({ world, me, push }, { id }) => {
    // An unknown id leaves the same drafts in place, and the call still pushes and answers true.
    draftsByPerson(world).set(
      me.idPersona,
      draftsOf(world, me.idPersona).filter(({ publicId }) => publicId !== id),
    );
    push.toPerson(me.idPersona, { tipo: 'borradores', subtipo: 'deleteBorrador', data: { publicId: id } });
    return true;
  }),
};
