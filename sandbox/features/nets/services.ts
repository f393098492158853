/*
 * Answers the calls that belong to special types of net, such as documentation, mail and finance.
 * Methods that take an `idRed` get the net through `myNet` and narrow it with `ofType`, so a net
 * of the wrong type ends the call before anything is changed. Web mail takes two calls: the first
 * stores a new key in `mailSessions` and hands it out as a cookie, and `correo` later finds the
 * net by that key. The bank call publishes one activity and then reports invented progress through
 * timed pushes.
 */
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { int, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml, htmlReply } from '../../core/reply';
import { defineState, newSecret } from '../../core/world';
import { publishActivity } from '../activities/publish';
import { demandPassword, myNet, netById } from './access';
import { NET_TYPES, type Net } from './model';

/** A mail account with this password is refused by both of its servers. */
export const WRONG_MAIL_PASSWORD = 'incorrecta';

/**
 * The time between two progress pushes, so three further steps arrive after 200, 400 and 600 ms.
 */
const PROGRESS_STEP_MS = 200;

/**
 * Each row starts with the `idGrupo` of the group that gets the activity, followed by its title
 * and text.
 */
const MOVEMENTS = [
  [2, 'Transferencia recibida: +8.470,00 €', '<p>Honorarios de la Casa del Lago, segundo plazo.</p>'],
  [3, 'Recibo: −1.950,00 €', '<p>Alquiler del estudio.</p>'],
  [3, 'Tarjeta: −212,40 €', '<p>Papel y tinta para el plóter.</p>'],
] as const;

const provider = (nombre: string, domain: string) => ({
  nombre,
  imapEmail: `imap.${domain}`,
  imapPortEmail: 993,
  smtpEmail: `smtp.${domain}`,
  smtpPortEmail: 587,
});

/**
 * Returns nothing when the account will do and refuses otherwise. The description is a list
 * separated by semicolons, and the password runs from the ninth field up to the last two. Joining
 * those fields again lets a password hold semicolons itself: with 11 fields it is field 8 alone,
 * counted from 0, and with 12 it is fields 8 and 9 with the semicolon put back.
 */
export function checkMailAccount(descripcion: string) {
  const fields = descripcion.split(';');
  const password = fields.slice(8, -2).join(';');
  if (fields.length >= 11 && fields[0] && password && password !== WRONG_MAIL_PASSWORD) return;
  refuse('La cuenta de correo no es válida', {
    error: { imap: 'IMAP: usuario o contraseña incorrectos', smtp: 'SMTP: no se ha podido autenticar la cuenta' },
  });
}

/**
 * The order matters: `collectionsOf` pairs these with its values by position, not by
 * `idColeccionKV`.
 */
const COLLECTIONS = [
  { idColeccionKV: 1, nombre: 'Ficha del proyecto' },
  { idColeccionKV: 2, nombre: 'Facturación' },
];

/** The key-value collections of a net that isn't a personal one. */
export function collectionsOf(call: Call, idRed: number) {
  // The values are derived from `idRed`, so the same net gives the same ones at each call. For net
  // 12 the file is EA-2025-112, from 2020 + 5 and 100 + 12, and the cost centre is CC-22.
  const net = myNet(call, idRed);
  const values = [
    {
      Expediente: `EA-${2020 + (idRed % 7)}-${100 + (idRed % 900)}`,
      Fase: net.estado ? 'Parado' : 'En curso',
      Cliente: '',
    },
    { 'Centro de coste': `CC-${10 + (idRed % 80)}`, Periodicidad: 'Mensual' },
  ];
  // Makes pairs of id and collection, ready for `Object.fromEntries`. Descriptions and orders are
  // derived from the keys of the values, so a new key needs no other change: the first collection
  // gets the orders 0, 1 and 2, and `Fase` gets "Sin fase".
  const collections = COLLECTIONS.map(({ idColeccionKV, nombre }, index) => {
    const keys = Object.keys(values[index] ?? {});
    const keysDescripciones = Object.fromEntries(keys.map((key) => [key, `Sin ${key.toLowerCase()}`]));
    const keysOrdenes = Object.fromEntries(keys.map((key, place) => [key, place]));
    return [idColeccionKV, { nombre, keysValues: values[index], keysDescripciones, keysOrdenes }];
  });
  // Nets of other types get an empty object, but `myNet` has run for them too.
  return net.idTipoRed === NET_TYPES.conversacion ? Object.fromEntries(collections) : {};
}

/**
 * Hands back the net it was given, so that callers can check and go on in one expression.
 */
function ofType(net: Net, type: keyof typeof NET_TYPES) {
  return net.idTipoRed === NET_TYPES[type] ? net : refuse('La red no es de ese tipo');
}

/**
 * The title is escaped here but the body goes in as it is, so callers must pass finished markup
 * and escape any text of their own in it.
 */
const page = (title: string, body: string) =>
  htmlReply(`<!doctype html><html lang="es"><meta charset="utf-8"><title>${escapeHtml(title)}</title>
<meta name="viewport" content="width=device-width, initial-scale=1"><link rel="icon" href="data:,">
<style>body { margin: 0; font: 15px/1.4 system-ui, sans-serif; color: #1c2530 } small { color: #566372 }
h1 { margin: 0; padding: 14px 16px; font-size: 17px; background: #37474f; color: white }
p { margin: 0; padding: 12px 16px; border-bottom: 1px solid #e0e4e8 }</style>
<main><h1>${escapeHtml(title)}</h1>${body}</main></html>`);

const INBOX = [
  ['Ayuntamiento de Sanabria', 'Licencia de obra: documentación pendiente'],
  ['Rosa Cifuentes', 'Presupuesto para reformar un piso en Ruzafa'],
  ['Feria del Hábitat', 'Confirmación de su estand'],
].map(([from, subject]) => `<p><b>${from}</b><br><small>${subject}</small></p>`);

/** The net of each session of the web mail client, by the cookie that opens it. */
const mailSessions = defineState(() => new Map<string, number>());

/**
 * The id of the net is read from the start of `path`. `parseInt` stops at the first character that
 * is no digit, so "12/x" gives 12.
 */
const publicPage = (type: keyof typeof NET_TYPES, body: string) =>
  openMethod({}, ({ world, path }) => page(ofType(netById(world, Number.parseInt(path, 10)), type).nombre, body));

/** What the special kinds of net offer. */
export const netServices: Feature = {
  methods: {
    redes_getColeccionesKVDeEntorno: method({ idEntorno: int }, () => COLLECTIONS),

    documentacion_getEnlaceRed: method({ idRed: int }, (call, { idRed }) => {
      const url = `${call.origin}/documentacion/${ofType(myNet(call, idRed), 'documentacion').idRed}`;
      return { url, urlBeta: `${url}?beta=1` };
    }),
    documentacion: publicPage('documentacion', '<p>Aquí se publicarían las páginas de la red.</p>'),
    buzon: publicPage('buzonDeDenuncias', '<p>Aquí se podría presentar una denuncia anónima.</p>'),

    redesEmail_getServersConfs: method({}, () => [
      provider('Correo Almendral', 'almendral.example'),
      provider('Buzón Nube', 'nube.example'),
      { nombre: 'Personalizado' },
    ]),

    redesEmail_getURLRoundCube: method({ idRed: int }, (call, { idRed }) => {
      // Called for its check alone; the result isn't needed.
      ofType(myNet(call, idRed), 'email');
      // The same condition that `shortNetRecord` reports as `puedeURLRoundCube`, so the two should
      // change together.
      demand(!call.me.soloLectura);
      const key = `${newSecret()}==`;
      mailSessions(call.world).set(key, idRed);
      return {
        urlRoundCube: { url: `${call.origin}/correo`, cookies: [`correo_red=${idRed}`, `correo_clave=${key}`] },
      };
    }),

    correo: openMethod({}, ({ world, headers }) => {
      // The pattern takes everything up to the next semicolon, which keeps the two equals signs
      // that end the key. A missing cookie and an unknown key both lead to the page for an expired
      // session.
      const idRed = mailSessions(world).get(headers.cookie?.match(/correo_clave=([^;]*)/)?.[1] ?? '');
      if (!idRed) return page('Correo', '<p>La sesión ha caducado.</p>');
      return page(netById(world, idRed).descripcion.split(';')[0] ?? '', INBOX.join(''));
    }),

    psd2_movimientos2Actividades: method({ idRed: int, passwordDeCifrado: text }, (call, { idRed }) => {
      const { world, me, headers, push } = call;
      const net = ofType(myNet(call, idRed), 'financiera');
      demandPassword(call, net);
      if (headers['id-desatendido'] !== 'ask') refuse('El método solo se ejecuta de forma desatendida');
      // The remainder picks the row: an id of 7 gives 7 % 3 = 1, the second movement. The fallback
      // satisfies the type checker, since the remainder of a whole, non-negative id is within the
      // table.
      const [idGrupo, titulo, texto] = MOVEMENTS[world.newId() % MOVEMENTS.length] ?? MOVEMENTS[0];
      // The activity exists before the first progress push, and its author is the creator of the
      // net rather than the person who calls.
      publishActivity({ world }, { idRed, idGrupo, idPersona: net.idCreador, titulo, texto });
      const process = {
        idPersona: me.idPersona,
        idDesatendido: world.newId(),
        idVistaDesatendida: headers['id-vista-desatendida'],
      };
      // Every push carries the same process fields, so a client can match it with the
      // `idDesatendido` that the call returns.
      const tell = (subtipo: string, progreso?: number) =>
        push.toPerson(me.idPersona, { tipo: 'Desatendido', subtipo, data: { ...process, progreso } });
      tell('progreso', 10);
      // The missing last value marks the end: 40 and 75 go out as "progreso", then "resultado"
      // follows without a number. A step of 0 would count as the end too. `unref` keeps waiting
      // timers from holding the Node process open.
      [40, 75, undefined].forEach((progreso, step) => {
        setTimeout(() => tell(progreso ? 'progreso' : 'resultado', progreso), (step + 1) * PROGRESS_STEP_MS).unref();
      });
      return { idDesatendido: process.idDesatendido };
    }),
  },
};
