/*
 * Creates, lists, edits, copies and empties nets, and serves their pictures. Methods on an
 * existing net fetch it with myNet or myGroup, mostly naming the right required, and then change
 * that object in place. New nets come from newNet, which makes the groups and seats the creator,
 * and can be found by id once add has put them in allNets. Pictures are files stored beforehand:
 * pictureOf opens them to everyone when a net takes them, and redes_getImagen relies on that when
 * it serves them.
 */
import { type Call, type Feature, INVALID_TOKEN, method, openMethod } from '../../core/feature';
import { fixed, flag, int, ints, optional, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { sessionByToken } from '../../core/sessions';
import { listed } from '../../core/traffic';
import { defineState, type World } from '../../core/world';
import { hashPassword } from '../../directory/person';
import { emblem } from '../../drawing/emblem';
import { fileByServerName, fileReply, storeFile } from '../files/storedFiles';
import { markRead } from '../notifications/ledger';
import { allNets, isUnlocked, myGroup, myNet, myNets } from './access';
import { addGroup, NET_TYPES, type Net, newNet, unseat } from './model';
import { netRecord, shortNetRecord } from './records';
import { checkMailAccount } from './services';

const NET_PICTURE = 5;
/**
 * By NET_TYPES these are conversacion, firma, email, ofimatica and documentacion. The other types
 * can't be made through redes_addRed.
 */
const CREATABLE: number[] = [2, 3, 6, 7, 16];
const maybe = optional(text);

/**
 * Fifteen pictures, red_0.png to red_14.png, drawn with emblem numbers 40 to 54. They belong to
 * person 0 and are open to everyone, so pictureOf accepts them from any caller.
 */
const genericPictures = defineState((world) =>
  Array.from({ length: 15 }, (_, index) => {
    const picture = { name: `red_${index}.png`, bytes: emblem(40 + index), tipoFichero: NET_PICTURE };
    return storeFile(world, { ...picture, idPersona: 0, audience: 'everyone' }).serverFileName;
  }),
);

/** A generic picture, or one that the caller has uploaded. */
function pictureOf({ world, me }: Call, name: string | undefined) {
  // The empty string means "no picture" in a net. The update also counts on it being falsy, to
  // fall back to the present picture.
  if (!name) return '';
  const file = fileByServerName(world, name);
  // A file that is neither public nor the caller's own can't be used, since the next step would
  // publish somebody else's file.
  demand(file.audience === 'everyone' || file.idPersona === me.idPersona);
  // The picture is fetched with a token and no check of membership, and redes_getImagen hands out
  // only files with this audience.
  file.audience = 'everyone';
  return name;
}

/** Items of "id:name:picture", where id 0 is a new identity and picture 0 is none. */
function readIdentities(world: World, net: Net, items: string) {
  return items.split(',').map((item) => {
    // The name can't contain a colon, while the picture takes the rest of the item. "0:Ventas:0"
    // gives id 0, name "Ventas" and no picture.
    const [, id, nombre = '', picture = ''] = item.match(/^(\d+):([^:]+):(.+)$/) ?? wrongParam('identidades');
    const known = net.identities.find(({ idIdentidad }) => idIdentidad === Number(id));
    if (id !== '0' && !known) refuse('No existe la identidad');
    // Commas separate the items, so the comma of a data URL travels as "@" and is put back here:
    // "image/png;base64@AAAA" becomes "data:image/png;base64,AAAA". Only the first "@" is
    // replaced.
    const imagen = picture === '0' ? undefined : `data:${picture.replace('@', ',')}`;
    // This is a full replacement and not a patch: an existing identity sent with picture 0 ends up
    // without one. It keeps its id, so whatever refers to it still does.
    return { idIdentidad: known?.idIdentidad ?? world.newId(), nombre, imagen };
  });
}

/**
 * Until this runs the net isn't in allNets. It returns the net so that callers can go straight on
 * to its record or id.
 */
function add(call: Call, net: Net) {
  allNets(call.world).set(net.idRed, net);
  return net;
}

const setsMark = (mark: 'favouriteOf' | 'hiddenBy', change: 'add' | 'delete') =>
  method({ idRed: int }, (call, { idRed }) => {
    // The mark is also the name of the net's field, a set of person ids. Repeating a call does no
    // harm, as adding or deleting twice leaves the set the same.
    myNet(call, idRed, mark === 'hiddenBy' ? 'puedeOcultarRed' : 'puedeHacerFavorita')[mark][change](call.me.idPersona);
  });

const setsMute = (change: 'add' | 'delete') =>
  method({ idRed: int, idGrupo: optional(int) }, (call, { idRed, idGrupo }) => {
    // Nets and groups both have a mutedBy set, so one line serves either. A missing idGrupo, or 0,
    // means the whole net.
    const muted = idGrupo ? myGroup(call, idRed, idGrupo).group : myNet(call, idRed, 'puedeSilenciarRed');
    muted.mutedBy[change](call.me.idPersona);
  });

/** What the list of nets holds even at its shortest. */
const LISTED = ['idRed', 'nombre', 'tipoRed', 'personaRedPersonal'] as const;

export const nets: Feature = {
  seed: allNets,

  methods: {
    redes_getRedesDePersona: method(
      { simplificado: flag, paraElegirCalendario: flag, idTipoRed: optional(int) },
      (call, { simplificado, paraElegirCalendario, idTipoRed }) => {
        // An explicit type wins over the calendar flag. As ?? keeps 0 and the filter treats 0 as
        // no type, idTipoRed 0 lists nets of all types even with the flag set.
        const type = idTipoRed ?? (paraElegirCalendario ? NET_TYPES.conversacion : undefined);
        return myNets(call)
          .filter((net) => !type || net.idTipoRed === type)
          .map((net) => (simplificado ? listed(call.world, shortNetRecord(call, net), LISTED) : netRecord(call, net)));
      },
    ),

    redes_getRedesDeIdsRedes: method({ idsRedes: ints }, (call, { idsRedes }) =>
      myNets(call)
        .filter(({ idRed }) => idsRedes.includes(idRed))
        .map((net) => netRecord(call, net)),
    ),

    redes_addRed: method(
      {
        idTipoRed: int,
        nombre: text,
        descripcion: text,
        color1: text,
        color2: text,
        favorita: flag,
        imagen: maybe,
        imagenPublica: maybe,
        identidades: maybe,
        passwordDeCifrado: maybe,
        unidireccionalidad: flag,
        idPropietario: optional(int),
        idEntorno: int,
        idPersonaCreador: int,
        incremental: fixed(-1),
        replicadaDe: fixed(-1),
      },
      (call, params) => {
        const { world, me } = call;
        const { idTipoRed, nombre, descripcion, color1, color2, unidireccionalidad, passwordDeCifrado } = params;
        demand(me.interno && !me.soloLectura);
        // The caller names the environment and creator, but they must match the session, so nobody
        // can create a net for another person or environment.
        demand(params.idEntorno === me.idEntorno && params.idPersonaCreador === me.idPersona);
        if (!CREATABLE.includes(idTipoRed)) wrongParam('idTipoRed');
        if (!nombre.trim()) refuse('La red necesita un nombre');
        // A mail net keeps its account settings in the description, so they are checked before
        // anything is built.
        if (idTipoRed === NET_TYPES.email) checkMailAccount(descripcion);
        // On creation this is a plain list of names, unlike the "id:name:picture" items of an
        // update. Blank items drop out: "Ventas,,Soporte" makes two identities.
        const names = params.identidades?.split(',').filter(Boolean) ?? [];
        // The pictures are resolved while the fields are put together, so a refused picture stops
        // the call before any group or seat exists. Without a password, passwords stays undefined
        // and the net isn't encrypted; with one, it starts with the creator's hash alone.
        const net = newNet(world, {
          idRed: world.newId(),
          idEntorno: me.idEntorno,
          idCreador: me.idPersona,
          idTipoRed,
          nombre,
          descripcion,
          color1,
          color2,
          unidireccionalidad,
          idPropietario: params.idPropietario ?? 1,
          imagen: pictureOf(call, params.imagen),
          imagenPublica: pictureOf(call, params.imagenPublica),
          identities: names.map((name) => ({ idIdentidad: world.newId(), nombre: name })),
          favouriteOf: new Set(params.favorita ? [me.idPersona] : []),
          passwords: passwordDeCifrado ? new Map([[me.idPersona, hashPassword(passwordDeCifrado)]]) : undefined,
        });
        return [netRecord(call, add(call, net))];
      },
    ),

    redes_updateRed: method(
      {
        idRed: int,
        nombre: maybe,
        color1: maybe,
        color2: maybe,
        imagen: maybe,
        imagenPublica: maybe,
        eliminarImagen: flag,
        eliminarImagenPublica: flag,
        setUnidireccionalidad: flag,
        unsetUnidireccionalidad: flag,
        identidades: maybe,
        idsIdentidadesEliminadas: optional(ints),
      },
      (call, params) => {
        const net = myNet(call, params.idRed, 'puedeModificarDatosRed');
        const isMail = net.idTipoRed === NET_TYPES.email;
        const given = call.raw.descripcion;
        // Read from the raw call because a mail net's description comes wrapped in a record, with
        // the text in its own descripcion field. Other nets send the text directly.
        const descripcion = maybe(isMail && given ? record(given, 'descripcion').descripcion : given, 'descripcion');
        if (isMail && descripcion) checkMailAccount(descripcion);
        const named = params.identidades ? readIdentities(call.world, net, params.identidades) : [];
        // Ids that are rewritten and ids that are removed both leave the old list. With identities
        // 1, 2 and 3, changing 2 and removing 3 gives [2, 3] here and leaves the new 2 followed by
        // 1.
        const outdated = [...named.map(({ idIdentidad }) => idIdentidad), ...(params.idsIdentidadesEliminadas ?? [])];
        // The new values are worked out before any is assigned, so a refused picture leaves the
        // net as it was. An absent parameter keeps the present value, removing a picture wins over
        // sending one, and setting unidireccionalidad wins over unsetting it.
        Object.assign(net, {
          nombre: params.nombre ?? net.nombre,
          descripcion: descripcion ?? net.descripcion,
          color1: params.color1 ?? net.color1,
          color2: params.color2 ?? net.color2,
          imagen: params.eliminarImagen ? '' : pictureOf(call, params.imagen) || net.imagen,
          imagenPublica: params.eliminarImagenPublica ? '' : pictureOf(call, params.imagenPublica) || net.imagenPublica,
          unidireccionalidad:
            params.setUnidireccionalidad || (net.unidireccionalidad && !params.unsetUnidireccionalidad),
          identities: [...named, ...net.identities.filter(({ idIdentidad }) => !outdated.includes(idIdentidad))],
        });
        return netRecord(call, net);
      },
    ),

    // The copy has the settings and the groups, but neither members nor content.
    redes_clonarRed: method({ idRed: int }, (call, { idRed }) => {
      const { world, me } = call;
      // The deep clone keeps the copy from sharing lists or sets with the original. The fields
      // named here are taken out of settings because they concern people or are rebuilt below;
      // those not passed on get fresh defaults in newNet.
      const { groups, pending, roles, favouriteOf, hiddenBy, mutedBy, tags, passwords, ...settings } = structuredClone(
        myNet(call, idRed, 'puedeClonarRed'),
      );
      const copy = newNet(world, {
        ...settings,
        idRed: world.newId(),
        nombre: `${settings.nombre} (copia)`,
        passwords: passwords && new Map([...passwords].filter(([idPersona]) => idPersona === me.idPersona)),
      });
      // Groups whose id newNet has already used are skipped. For the rest, seats, mutedBy and
      // idRed are left out so that addGroup supplies new ones, while the other fields, idGrupo
      // included, override its defaults.
      for (const { seats, mutedBy: _, idRed: __, ...group } of groups) {
        if (!copy.groups.some(({ idGrupo }) => idGrupo === group.idGrupo)) addGroup(world, copy, group);
      }
      return add(call, copy).idRed;
    }),

    // The net stays, without members, so that what other features hold of it can still be described.
    redes_deleteRed: method({ idRed: int, idEntorno: int }, (call, { idRed, idEntorno }) => {
      const net = myNet(call, idRed, 'puedeEliminarRed');
      demand(net.idEntorno === idEntorno);
      // The ids are gathered before the loop, because unseat deletes from the very maps they come
      // from. The set makes a person with seats in three groups come up once.
      for (const idPersona of new Set(net.groups.flatMap(({ seats }) => [...seats.keys()]))) {
        // Without a team the whole seat goes, the creator's too, and settle then clears any role
        // or pending invitation.
        unseat(call.world, net, net.groups, idPersona);
        markRead(call.world, idPersona, (entry) => entry.idRed === idRed);
      }
    }),

    redes_setRedFavorita: setsMark('favouriteOf', 'add'),
    redes_setRedNoFavorita: setsMark('favouriteOf', 'delete'),
    redes_setRedOculta: setsMark('hiddenBy', 'add'),
    redes_setRedNoOculta: setsMark('hiddenBy', 'delete'),
    redes_silenciarRed: setsMute('add'),
    redes_escucharRed: setsMute('delete'),

    redes_setEstadoRed: method({ idRed: int, estadoRed: int }, (call, { idRed, estadoRed }) => {
      const net = myNet(call, idRed, 'puedeModificarDatosRed');
      // The accepted states are 0 to 3, and the principal net can't change its state. Otherwise
      // the net is untouched and the caller gets res false instead of a refusal.
      const res = estadoRed >= 0 && estadoRed <= 3 && !net.principal;
      if (res) net.estado = estadoRed;
      return { res };
    }),

    redes_testPasswordDeCifrado: method({ idRed: int, passwordDeCifrado: text }, (call, { idRed }) => ({
      res: isUnlocked(call, myNet(call, idRed)),
    })),

    images_getImagesRedes_Generic: method({}, ({ world }) => genericPictures(world)),

    // The address of a net's picture has room for the token alone.
    redes_getImagen: openMethod({ TOKEN: text }, ({ world, path: name }, { TOKEN }) => {
      // The token arrives as a parameter, so the session is looked up here, before the name is
      // examined.
      if (!sessionByToken(world, TOKEN)) refuse(INVALID_TOKEN, { http: 401 });
      // Names such as red_7.png are drawn on the spot and need no stored file. The match is a
      // string, so "0" is truthy and red_0.png works as well.
      const number = name.match(/^red_(\d{1,3})\.png$/)?.[1];
      if (number) return new Reply('image/png', emblem(Number(number)), { 'cache-control': 'private, max-age=3600' });
      const file = fileByServerName(world, name);
      demand(file.audience === 'everyone');
      return fileReply(file);
    }),
  },
};
