/*
 * Searches persons, nets, activities, files, tasks, messages and notebook pages by text. For each
 * request, everything gathers what the caller may find into one plain list, the search filters it
 * by kind, net, group and words, and hitRecord turns the hits of a single page into full records.
 * No index is kept between requests, so the offset that the client sends back is good only while
 * the list keeps its order.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fold } from '../../core/helpers';
import { int, text } from '../../core/params';
import { acquaintancesOf } from '../../directory/memberships';
import { plainText } from '../../directory/mentions';
import { organisationById } from '../../directory/organisations';
import { namesOf, personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { allActivities, maySee } from '../activities/model';
import { fileRecord } from '../files/fileRecords';
import { allFiles, mayRead } from '../files/storedFiles';
import { allThreads, partnersOf, threadById } from '../messages/mailboxes';
import { allNets, myNets } from '../nets/access';
import { NET_TYPES } from '../nets/model';
import { shortNetRecord } from '../nets/records';
import { notebookPages } from '../notebooks';
import { myTasks, TASK } from '../tasks/model';

const PAGE = 20;
const EXCERPT = 200;

type Found = {
  id: number;
  idEntidad: number;
  title: string;
  html?: string;
  fecha?: number;
  idPersona?: number;
  idRed?: number;
  idGrupo?: number;
  /** Hidden hits still take their place in a page, which may so be empty without being the last. */
  hidden?: boolean;
  /**
   * Called by hitRecord alone, so the costlier parts, such as a file's record, are built just for
   * the hits on the page.
   */
  more?: () => object;
};

/**
 * Hits come grouped by kind in the order written here, not by relevance; among activities the
 * newest come first. Reordering the groups would shift what a client gets with an offset from an
 * earlier page.
 */
function everything(call: Call): Found[] {
  const { world, me } = call;
  // An item without a net, or in one that isn't known, counts as not encrypted.
  const isEncrypted = (idRed = 0) => !!allNets(world).get(idRed)?.passwords;
  const entorno = (idEntorno: number) => () => ({ entorno: { nombre: organisationById(idEntorno).nombre } });
  return [
    ...[...acquaintancesOf(world, me.idPersona)].map((id): Found => {
      const person = personById(world, id);
      return {
        id,
        idEntidad: 2,
        idPersona: id,
        title: namesOf(person).nombreCompleto,
        html: person.ocupacion?.cargo,
        more: entorno(person.idEntorno),
      };
    }),
    ...myNets(call).map(
      ({ idRed, idTipoRed, nombre, descripcion, idEntorno }): Found => ({
        id: idRed,
        idEntidad: 1,
        idRed,
        title: nombre,
        html: readable(idTipoRed, descripcion),
        more: entorno(idEntorno),
      }),
    ),
    ...[...allActivities(world).values()]
      .sort((a, b) => b.fecha - a.fecha)
      .map((activity): Found => {
        const { idActividad, titulo, texto, fecha, idPersona, idRed, idGrupo } = activity;
        // Marked instead of dropped, so these activities count in total and next. The other kinds
        // leave out beforehand what the caller may not find.
        const hidden = isEncrypted(idRed) || !maySee(world, activity, me.idPersona);
        return { id: idActividad, idEntidad: 3, title: titulo, html: texto, fecha, idPersona, idRed, idGrupo, hidden };
      }),
    ...allFiles(world).flatMap((file): Found | [] => {
      const { idFichero, name, fecha, idPersona, place } = file;
      // A file that was never put anywhere has no place and can't be found.
      if (!place || isEncrypted(place.idRed) || !mayRead(world, file, me.idPersona)) return [];
      const asunto = () => (place.idMensaje ? threadById(world, place.idMensaje)?.asunto : undefined);
      const more = () => ({ fichero: { ...fileRecord(call, file), idMensaje: place.idMensaje, asunto: asunto() } });
      return {
        id: idFichero,
        idEntidad: 5,
        title: name,
        fecha,
        idPersona,
        idRed: place.idRed,
        idGrupo: place.idGrupo,
        more,
      };
    }),
    ...myTasks(call)
      .filter(({ ofTicket, idRed }) => !ofTicket && !isEncrypted(idRed))
      .map(({ idTarea, titulo, texto, fecha, idPersona, idRed, idGrupo }) => ({
        id: idTarea,
        idEntidad: TASK,
        title: titulo,
        html: texto,
        fecha,
        idPersona,
        idRed,
        idGrupo,
      })),
    ...allThreads(world)
      .filter((thread) => partnersOf(thread).has(me.idPersona))
      .map(({ id, asunto, texto, fecha, from }) => ({
        id,
        idEntidad: 8,
        title: asunto,
        html: texto,
        fecha,
        idPersona: from,
      })),
    ...notebookPages(world)
      .filter(({ idPersona }) => idPersona === me.idPersona)
      .map(({ idPagina, titulo, texto, idPersona }) => ({
        id: idPagina,
        idEntidad: 19,
        title: titulo,
        html: texto,
        idPersona,
      })),
  ];
}

const { email, mailings, visitas, buzonDeDenuncias, encuesta } = NET_TYPES;
const WITH_ACCOUNT: number[] = [email, mailings, visitas, buzonDeDenuncias];

/** Some kinds of net keep their settings in the description. */
function readable(idTipoRed: number, descripcion: string) {
  // Empty, so that the settings of these nets neither match a search nor show up in an excerpt.
  if (WITH_ACCOUNT.includes(idTipoRed)) return '';
  // The first three fields are settings and the rest is text, which may hold semicolons itself:
  // "a;b;c;Hola;adiós" gives "Hola;adiós". With fewer than four fields nothing is left.
  return idTipoRed === encuesta ? descripcion.split(';').slice(3).join(';') : descripcion;
}

/**
 * Hits such as persons or messages carry no net, so idRed falls to -1 and red says so. Whatever
 * more returns is spread last and would override a field of the same name.
 */
function hitRecord(
  call: Call,
  { id, idEntidad, title, html, fecha, idPersona, idRed = -1, idGrupo = -1, more }: Found,
) {
  const net = allNets(call.world).get(idRed);
  return {
    id,
    idEntidad,
    tituloPlain: title,
    descripcionPlain: plainText(call.world, html).slice(0, EXCERPT),
    fecha: fecha && new Date(fecha).toISOString(),
    red: net ? shortNetRecord(call, net) : { idRed: -1 },
    grupo: { idGrupo, nombre: net?.groups.find((group) => group.idGrupo === idGrupo)?.nombre },
    persona: idPersona && personRecord(call, personById(call.world, idPersona)),
    ...more?.(),
  };
}

export const search: Feature = {
  methods: {
    busquedas_buscarEnRedGrupo: method(
      { texto: text, idRed: int, idGrupo: int, idEntidad: int, from: int },
      (call, query) => {
        // Query and content go through the same fold, or they wouldn't compare alike. If nothing
        // is left of the query, the words match every item and only the ids narrow the list.
        const searched = fold(query.texto.trim());
        // A zero id means no restriction. With idEntidad 5, idRed 12 and idGrupo 0, files of net
        // 12 pass whatever their group; an item with no net fails, as undefined is not 12.
        const hits = everything(call).filter(
          (found) =>
            (['idEntidad', 'idRed', 'idGrupo'] as const).every(
              (field) => !query[field] || found[field] === query[field],
            ) && fold(`${found.title} ${plainText(call.world, found.html)}`).includes(searched),
        );
        // No hits at all gives no record, unlike an offset past the end, which gives an empty page
        // with its total.
        if (hits.length === 0) return undefined;
        // Cut before hidden hits are removed, so that next counts them: of 45 hits, from 40 takes
        // 5 and next becomes 45, the total, even if only 3 of them are shown.
        const page = hits.slice(query.from, query.from + PAGE);
        return {
          arrayResumenBusqueda: page.flatMap((found) => (found.hidden ? [] : hitRecord(call, found))),
          next: query.from + page.length,
          total: hits.length,
        };
      },
    ),
  },
};
