import { defineState, newSecret, type World } from '../../core/world';

export const LINK_TYPES = { private: 2, public: 3, icon: 4 };
export const [OPEN, PRINT] = [1, 3];
export const WEB_ADDRESS = 25;
export const ENDLESS_HOURS = 657_000;

/** By `idEntidad`: the kind's name in a decoded link, and in the interface. */
export const KINDS: Partial<Record<number, [tipo: string, name: string]>> = {
  1: ['red', 'red'],
  2: ['persona', 'persona'],
  3: ['actividad', 'actividad'],
  4: ['actividad', 'comentario'],
  5: ['fichero', 'archivo'],
  8: ['mensaje', 'mensaje'],
  9: ['metaformulario', 'metaformulario'],
  11: ['tarea', 'tarea'],
  14: ['conversacion', 'conversación'],
  15: ['busqueda', 'búsqueda'],
  16: ['carpeta', 'carpeta'],
  17: ['libreta', 'libreta'],
  19: ['pagina', 'página'],
  20: ['areaTrabajo', 'área de trabajo'],
  22: ['eventoCalendario', 'evento'],
  28: ['ChatsSoporte', 'chat de soporte'],
  36: ['ticketIncidencia', 'incidencia'],
};

type Essentials = { idPersona: number; idEntidad: number; params: Record<string, unknown> };

const linkDefaults = (world: World) => ({
  idLink: world.newId(),
  sufijo: newSecret(5),
  idTipoEnlace: LINK_TYPES.private,
  idAccion: OPEN,
  nombre: '',
  descripcion: '',
  password: undefined as string | undefined,
  /** In hours, counted from `openedAt`. */
  caducidad: ENDLESS_HOURS,
  openedAt: world.clock.now(),
  closed: false,
  numeroDescargas: -1,
  filtrarIP: false,
  /** What decoding answers, where the kind and the parameters don't tell. */
  decoded: undefined as object | undefined,
});

export type Link = Essentials & ReturnType<typeof linkDefaults>;

/** By suffix. */
export const allLinks = defineState(() => new Map<string, Link>());

export function addLink(world: World, fields: Essentials & Partial<Link>): Link {
  const isPublic = fields.idTipoEnlace === LINK_TYPES.public;
  const link = { ...linkDefaults(world), ...(isPublic && { password: newSecret(4) }), ...fields };
  allLinks(world).set(link.sufijo, link);
  return link;
}

/** Short links have a host of their own. Browsers send every name under "localhost" to this machine. */
export const SHORT_HOST = 'enlaces.localhost';

export const shortAddress = ({ url }: World, sufijo: string) => `http://${SHORT_HOST}:${new URL(url).port}/${sufijo}`;
