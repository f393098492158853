import { DAY, formatTime, HOUR } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { int, optional, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml } from '../../core/reply';
import type { World } from '../../core/world';
import { listedPerson, namesOf } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { type Activity, addActivity, addComment, myPost } from '../activities/model';
import { announce, publishActivity } from '../activities/publish';
import { myGroup, netById } from '../nets/access';
import { demoNets } from '../nets/demoNets';
import { GROUP_TYPES } from '../nets/model';
import { type Visit, visitBook, visitRights } from './visitBook';

type Data = Record<string, unknown>;

const HOSTS: Record<number, number[]> = { [demoNets.visits]: [1, 11, 12, 14], [demoNets.siteVisits]: [13] };

const hostsOf = (world: World, idRed: number) => HOSTS[idRed] ?? [netById(world, idRed).idCreador];

const groupOf = (world: World, idRed: number, idTipoGrupo: number) =>
  netById(world, idRed).groups.find((group) => group.idTipoGrupo === idTipoGrupo)?.idGrupo ??
  refuse('No es una red de visitas');

function describe(data: Data) {
  const lines = [
    ['Empresa', data.nombreEmpresaVisitante],
    ['Fecha', `${data.fecha} ${data.horaInicio}`],
    ['Le recibe', data.nombrePersonaVisitada],
    ['Ubicación', data.ubicacion],
    ['Motivo', data.motivo],
  ];
  return {
    titulo: `Visita de ${data.nombreVisitante}`,
    texto: lines
      .map(([label, value]) => (value ? `<p><b>${label}:</b> ${escapeHtml(String(value))}</p>` : ''))
      .join(''),
  };
}

/** The visit is known by its activity's first comment. */
function enter(world: World, activity: Activity, visit: Visit) {
  const { idPersona, fecha } = activity;
  addComment(
    world,
    activity,
    { idPersona, fecha, texto: '<p>Se ha enviado el código QR de acceso al visitante.</p>' },
    1,
  );
  visitBook(world).set(activity.idActividad, visit);
}

function sendPass(world: World, { idActividad }: Activity, { emailVisitante: to }: Visit) {
  sendMail(world, {
    to,
    subject: 'Su visita',
    text: 'Muestre este código QR en recepción.',
    code: `VISITA-${idActividad}`,
  });
}

function myVisit(call: Call, key: string | number, right?: keyof NonNullable<ReturnType<typeof visitRights>>) {
  const { activity } = myPost(call, { idActividad: Number.parseInt(String(key), 10) });
  const visit = visitBook(call.world).get(activity.idActividad) ?? refuse('No existe la visita');
  if (right) demand(visitRights(call, activity)?.[right]);
  const { idActividad, idRed, idGrupo, comments } = activity;
  const _id = `${idActividad}:${comments[0]?.idComentario}`;
  if (typeof key === 'string' && key !== _id) wrongParam('idActividad_idComentario');
  return { activity, visit, answer: () => ({ visita: { _id, idRed, idGrupo, texto: visit.json, menciones: [] } }) };
}

function close(call: Call, activity: Activity, texto: string) {
  activity.idGrupo = groupOf(call.world, activity.idRed, GROUP_TYPES.pastVisits);
  addComment(call.world, activity, { idPersona: call.me.idPersona, texto });
  announce(call, activity);
}

const DEMO: [idRed: number, days: number, visitor: string, company: string, reason: string][] = [
  [demoNets.visits, 0, 'Julia Arenas Font', 'Cerámicas Levante', 'Muestras de pavimento'],
  [demoNets.visits, 1, 'Pedro Llorens Gea', 'Ayuntamiento', 'Concurso de la biblioteca'],
  [demoNets.visits, -30, 'Ingrid Vogel', 'Hotel Miramar', 'Firma del contrato'],
  [demoNets.siteVisits, 1, 'Ramón Bas Soria', 'Control Técnico', 'Inspección de la estructura'],
];

const FIELDS = { idRed: int, idGrupo: int, emailVisitante: text, json: text };

export const visits: Feature = {
  seed(world) {
    for (const [index, [idRed, days, nombreVisitante, nombreEmpresaVisitante, motivo]] of DEMO.entries()) {
      const [host = 1] = hostsOf(world, idRed);
      const emailVisitante = `visita${index + 1}@visitantes.example`;
      const data = {
        emailVisitante,
        fecha: formatTime(world.createdAt + days * DAY, 'Europe/Madrid').slice(0, 10),
        horaInicio: '11:30',
        nombreVisitante,
        nombreEmpresaVisitante,
        nombrePersonaVisitada: namesOf(personById(world, host)).nombreCompleto,
        departamento: netById(world, idRed).nombre,
        motivo,
        ubicacion: 'Sala de reuniones',
      };
      const idGrupo = groupOf(world, idRed, days < 0 ? GROUP_TYPES.pastVisits : GROUP_TYPES.scheduledVisits);
      const fecha = world.createdAt + (Math.min(days, 0) - 9) * DAY - index * HOUR - 7000;
      const activity = addActivity(world, { idRed, idGrupo, idPersona: host, fecha, ...describe(data) });
      enter(world, activity, { idPersonaVisitada: host, emailVisitante, json: JSON.stringify(data) });
    }
  },
  methods: {
    visitas_getResponsablesVisita: method({ idRed: int, idGrupo: int }, (call, { idRed, idGrupo }) => {
      myGroup(call, idRed, idGrupo);
      return { personas: hostsOf(call.world, idRed).map((id) => listedPerson(call, personById(call.world, id))) };
    }),

    visitas_addVisita: method({ ...FIELDS, idPersonaVisitada: int }, (call, { idRed, idGrupo, ...visit }) => {
      myGroup(call, idRed, idGrupo);
      demand(!call.me.soloLectura);
      const activity = publishActivity(call, {
        idRed,
        idGrupo,
        idPersona: call.me.idPersona,
        ...describe(record(visit.json, 'json')),
      });
      enter(call.world, activity, visit);
      sendPass(call.world, activity, visit);
      return myVisit(call, activity.idActividad).answer();
    }),

    visitas_getVisitaFromId: method({ idActividad_idComentario: text }, (call, params) =>
      myVisit(call, params.idActividad_idComentario).answer(),
    ),

    visitas_editarVisita: method(
      { ...FIELDS, idActividad_idComentario: text, menciones: text, idActividadFormulario: optional(text) },
      (call, { idActividad_idComentario: key, emailVisitante, json }) => {
        const { activity, visit, answer } = myVisit(call, key, 'puedeEditarVisitas');
        Object.assign(activity, describe(record(json, 'json')));
        Object.assign(visit, { emailVisitante, json });
        announce(call, activity);
        return answer();
      },
    ),

    visitas_reenviarEmailVisita: method({ idActividad: int }, (call, { idActividad }) => {
      const { activity, visit } = myVisit(call, idActividad, 'puedeReenviarEmailVisita');
      sendPass(call.world, activity, visit);
    }),

    visitas_finalizarVisita: method(
      { idActividad: int, fechaFin: text, horaFin: text },
      (call, { idActividad, fechaFin, horaFin }) => {
        const { activity } = myVisit(call, idActividad, 'puedeFinalizarVisita');
        close(call, activity, `<p>Visita finalizada el ${escapeHtml(`${fechaFin} a las ${horaFin}`)}.</p>`);
      },
    ),

    visitas_cancelarVisita: method({ idActividad: int }, (call, { idActividad }) => {
      const { activity, visit } = myVisit(call, idActividad, 'puedeCancelarVisita');
      sendMail(call.world, {
        to: visit.emailVisitante,
        subject: 'Visita cancelada',
        text: 'Su visita se ha cancelado.',
      });
      close(call, activity, '<p>Visita cancelada.</p>');
    }),
  },
};
