/*
 * Names the types and states of nets for screens, answers questions about one net record and sorts
 * lists of nets. The tables get their texts through `named`, while most rights are questions made
 * by `right` from the name of a flag. `sortNets` takes one list of key functions from
 * `sortingCriteria` and hands it to `sortByKeys`. No state is kept here: the user and the unread
 * counts have to be passed in.
 */
import { palette } from '@/components/ui/color/palettes';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { bestUserName } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import { esRedEntorno, esRedPersonal } from './netKinds';
import type { ById, NetPermissions, NetRecord } from './records';

// A file of its own, as the home needs no more of nets than this.
export * from './netKinds';

type Net = Partial<NetRecord> | undefined;
type Person = PersonRecord | null | undefined;

// biome-ignore format: a table
export const typeGroup = {
  conversacion: 1, firma_inbox: 8, firma_aceptados: 9, firma_rechazados: 10, documento_word: 28, hoja_de_calculo: 29,
  presentacion: 30, email_buzonSalida: 48,
} as const;

export const privacity = { public: 1, private: 2, blocked: 4 } as const;
export const typeNetCanCreateInApp: readonly number[] = [2, 6, 7, 3, 16];
/**
 * The types that can be created, and type 1 besides: by these lists a net of type 1 can be edited
 * in the app but not created there.
 */
export const typeNetCanEditInApp: readonly number[] = [1, 2, 3, 6, 7, 16];

/** The name is looked up when it is read, so that a table may be made before the language is known. */
const named = <Id, More>(id: Id, key: TextKey, more?: More) =>
  ({
    id,
    ...more,
    // This has to stay a getter. Copying an entry with a spread reads it once and leaves a fixed
    // text in the copy, which no longer follows the language.
    get name() {
      return t(key);
    },
  }) as { id: Id; name: string } & More;

/** The types that screens offer by name. */
export const typesNets = [
  named(1, 'MSG_tipored_entorno'),
  named(2, 'MSG_tipored_conversacion'),
  named(3, 'MSG_tipored_firma'),
  named(4, 'MSG_tipored_personal'),
  named(5, 'MSG_tipored_registro'),
  named(6, 'MSG_tipored_email'),
  named(7, 'MSG_tipored_ofimatica'),
  named(8, 'MSG_tipored_abierta'),
  named(10, 'MSG_tipored_encuesta'),
  named(16, 'MSG_documentacion'),
  named(17, 'MSG_tipored_mailings'),
  named(18, 'MSG_tipored_financiera'),
  named(19, 'MSG_tipored_buzon_de_denuncias'),
  named(20, 'MSG_tipored_visitas'),
];

/**
 * The app's own name comes first, and the one in the record serves for types outside the table.
 * Type 9 is not listed, for example, so it shows its `nombre`, or an empty text if it has none.
 */
export const netTypeName = (type: NetRecord['tipoRed']) =>
  typesNets.find(({ id }) => sameId(id, type?.idTipoRed))?.name ?? type?.nombre ?? '';

export const typeNetAuthentication = [
  named('all', 'tipoAutenticacion_all'),
  named('write', 'tipoAutenticacion_write'),
  named('never', 'tipoAutenticacion_none'),
];

const token = (id: string, key: TextKey, icon: GlyphName) => named(id, key, { icon });

/** The placeholders in the format of a register number. */
export const getFormatosDeRegistro = () => [
  token('[año]', 'MSG_ano', 'calendar-alt'),
  token('[mes]', 'MSG_mes', 'calendar-alt'),
  token('[dia]', 'MSG_dia', 'calendar-alt'),
  token('[hora]', 'MSG_hora', 'clock'),
  token('[minuto]', 'MSG_minuto', 'clock'),
  token('[incremental]', 'MSG_incremental', 'redo'),
];

/**
 * `labelNet` is a key that still has to go through `t`, whereas `name` gives the finished text. It
 * equals the key of the name unless a separate one is passed, as for status 1.
 */
const status = (id: number, key: TextKey, color?: string, labelNet: TextKey = key) =>
  named(id, key, { color, labelNet });

/**
 * The place of each entry must equal its id, because `getNetStatus` picks by position. A new
 * status belongs at the end.
 */
export const netStatus = [
  status(0, 'MSG_activa__ESTADO_RED'),
  status(1, 'MSG_baja__ESTADO_RED', AppColors.redBaja, 'MSG_red_de_baja'),
  status(2, 'MSG_obsoleta__ESTADO_RED', AppColors.redObsoleta),
  status(3, 'MSG_suspendida__ESTADO_RED', AppColors.redSuspendida),
] as const;

/**
 * The first flag that is set decides, so a net that is both `redObsoleta` and `redSuspendida` gets
 * entry 2. With no flag, or no net at all, the answer is entry 0.
 */
export const getNetStatus = (net: Net) =>
  netStatus[net?.redDeBaja ? 1 : net?.redObsoleta ? 2 : net?.redSuspendida ? 3 : 0];

export const estaRedCifrada = (net: Net) => !!net?.estaCifrada;
export const isNetBlocked = (net: Net) => sameId(net?.privacidad?.idPrivacidad, privacity.blocked);
export const esRedUnidireccional = (net: Net) => !!net?.unidireccionalidad;

/**
 * Being of the personal kind is not enough: the id must also match the net named in the user's own
 * record.
 */
export const esMiRedPersonal = (net: Net, user: Person) =>
  esRedPersonal(net) && sameId(net?.idRed, user?.redMiQuelva?.idRed);

export const isNetOwner = ({ net, user }: { net: Net; user: Person }) =>
  sameId(net?.creador?.idPersona, user?.idPersona);

export const ownerKinds = { person: 1, administrator: 2 } as const;

export function getNombrePropietario({ net, user }: { net: Net; user: Person }) {
  // `Number` accepts the id as text, so "2" is the administrator. A missing owner gives NaN, which
  // equals neither kind and ends in the empty text below.
  const kind = Number(net?.propietario?.idPropietario);
  if (kind === ownerKinds.administrator) return t('MSG_administrador');
  if (kind !== ownerKinds.person) return '';
  return isNetOwner({ net, user }) ? t('MSG_yo_mismo') : bestUserName(net?.creador);
}

/**
 * Makes a question out of the name of a right. `keyof` stops a misspelt name at compile time, and
 * a missing net, missing rights or a missing flag all mean no.
 */
const right = (name: keyof NetPermissions) => (net: Net) => !!net?.permisos?.[name];

export const canCreateAutomaticTasks = right('puedeCrearTareasAutomaticas');
export const canEditData = right('puedeModificarDatosRed');
export const canDelete = right('puedeEliminarRed');
export const canCreateGroups = right('puedeCrearGrupos');
export const canLeave = right('puedeAbandonarRed');
export const canClone = right('puedeClonarRed');
export const canInvite = right('puedeInvitar');
export const canSuggestInvitation = right('puedeSugerirInvitacion');
export const canTransfer = right('puedeTransferirRed');
export const canSeeInfo = right('puedeVerInformacionRed');
export const canSetFavorite = right('puedeHacerFavorita');
export const canSetLikeReaded = right('puedeMarcarRedComoLeida');
export const canCreateLink = right('puedeObtenerEnlaceRed');
export const canHide = right('puedeOcultarRed');
export const canMuteNotifications = right('puedeSilenciarRed');
export const canCreateTags = right('puedeCrearTags');
export const canCreateSharedTags = right('puedeCrearTagsCompartidos');
/**
 * This flag lies in `datosEmail` and the next one a level deeper in `permisos`, so `right` cannot
 * reach either.
 */
export const canOpenClientEmail = (net: Net) => !!net?.datosEmail?.puedeURLRoundCube;
export const canOpenOnlyForm = (net: Net) => !!net?.permisos?.encuesta?.abrirSoloFormulario;

/**
 * An id is just a position: the primary colour has 0 and the first colour of the palette 1.
 * Changing the order of the palette therefore changes which colour an id means.
 */
export const getBackgrounNetColors = () =>
  [AppColors.primary, ...Object.values(palette)].map((color: string, id) => ({ id, color }));

type Sorting = { user?: Person; notifications?: ById<number> };

/** The keys of each order of nets, the weightiest first. All sort upwards. */
export function sortingCriteria({ user, notifications }: Sorting) {
  // Nets of the `esRedEntorno` kind come first, then the user's own personal net, then the rest.
  // Without a `user` the personal net cannot be told from the others.
  const kind = (net: NetRecord) => (esRedEntorno(net) ? 0 : esMiRedPersonal(net, user) ? 1 : 2);
  const hidden = (net: NetRecord) => (net.oculta ? 1 : 0);
  const favourite = (net: NetRecord) => (net.favorita ? 0 : 1);
  // Hidden nets all get 1, so being a favourite does not move them: a shown favourite gives 0, a
  // shown net that is none gives 1, and a hidden favourite gives 1 too. The `selector` order uses
  // plain `favourite` instead, which does rank hidden nets among themselves.
  const shownFavourite = (net: NetRecord) => hidden(net) || favourite(net);
  // Negated because keys sort upwards: 5 unread gives -5 and comes before 2 unread with -2. A net
  // without a count is taken as 0.
  const unread = (net: NetRecord) => -(notifications?.[net.idRed] ?? 0);
  const muted = (net: NetRecord) => (net.silenciada ? 1 : 0);
  const name = (net: NetRecord) => net.nombre;
  return {
    magic: [kind, hidden, shownFavourite, unread, muted, name],
    notifications: [unread, muted],
    name: [name],
    selector: [hidden, favourite, muted, name],
  };
}

/**
 * Derived from the returned object, so a new order added there is accepted by `sortNets` without
 * further change.
 */
export type NetOrder = keyof ReturnType<typeof sortingCriteria>;

/** A sorted copy. */
export const sortNets = (nets: readonly NetRecord[] | null | undefined, by: Sorting, order: NetOrder = 'magic') =>
  sortByKeys(nets ?? [], ...sortingCriteria(by)[order]);
