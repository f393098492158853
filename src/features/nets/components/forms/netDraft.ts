/*
 * Holds the values that net forms edit and turns them into what is sent. For an existing net,
 * draftOf reads the stored record, draftOver lays the person's edits over it, and changesOf
 * compares the result with the record so that only differences go out. For a new net, emptyNet
 * gives the start and newNetParams either builds the request or returns the key of a message.
 * Descriptions need care throughout: for mail nets that field holds the packed account, and for
 * polls the packed poll.
 */
import { AppColors } from '@/components/ui/theme';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { mergeLists } from '@/core/utils/mergeLists';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { type TextKey, t } from '@/i18n';
import type { NetChanges, NewNetParams } from '../../actions/netWrites';
import {
  esRedEmail,
  esRedEncuesta,
  esRedUnidireccional,
  getNetStatus,
  idTipoRed,
  ownerKinds,
  typeNetCanCreateInApp,
} from '../../NetUtils';
import {
  describePoll,
  describeText,
  type MailAccount,
  readMailAccount,
  readPoll,
  writeIdentities,
  writeMailAccount,
  writeNewIdentities,
} from '../../packedTexts';
import { getEncryptedPassword, isValidPassword } from '../../passwords';
import type { IdentityRecord, MailProviderRecord, NetRecord } from '../../records';
import { platformDomain } from '../../webMail';

/** `name` is that of a stored file; the picture that a net has already goes without. */
export type Picture = { uri?: string; name?: string } | null;

export interface NetLook {
  color1: string;
  color2: string;
  imagen: Picture;
  imagenPublica: Picture;
}

interface Common extends NetLook, MailAccount {
  nombre: string;
  descripcion: string;
  oneWay: boolean;
  /** One that isn't saved yet has a negative id. */
  identities: IdentityRecord[];
  /** What is being typed as one more. */
  newIdentity: string;
}

export interface NetDraft extends Common {
  status: number;
}

export interface NewNetDraft extends Common {
  idTipoRed?: number;
  idPropietario?: number;
  favorita: boolean;
  administradaPorGestor: boolean;
  encrypted: boolean;
  password: string;
  provider?: MailProviderRecord;
}

/**
 * change takes only the fields that differ, so whoever owns the draft has to merge them into it.
 */
export type FormProps<Draft> = { draft: Draft; change: (fields: Partial<Draft>) => void; canEdit?: boolean };

/**
 * A function and not a constant, so the texts are looked up at each call and not once at import.
 */
export const directions = () => [
  { id: 1, name: t('MSG_red_bidireccional'), oneWay: false },
  { id: 2, name: t('MSG_red_unidireccional'), oneWay: true },
];

/**
 * false becomes 0 and true becomes 1, so the two entries of directions must stay in this order.
 */
export const directionName = (oneWay: boolean) => directions()[Number(oneWay)]?.name;

/**
 * The result has no name, and that is how changesOf knows a stored picture from a newly chosen
 * one.
 */
const pictureAt = (address?: string): Picture => (address ? { uri: normalizeQuelvaUrlImage(address) } : null);

/**
 * The account is read from the description for mail nets only; other nets read an empty text, so
 * the draft has the same fields for any type. For polls just the description inside the packed
 * text is offered for editing.
 */
export const draftOf = (net: NetRecord): NetDraft => ({
  ...readMailAccount(esRedEmail(net) ? net.descripcion : ''),
  nombre: net.nombre ?? '',
  descripcion: getTextWithoutHTML(esRedEncuesta(net) ? readPoll(net.descripcion).descripcionEncuesta : net.descripcion),
  status: getNetStatus(net).id,
  oneWay: esRedUnidireccional(net),
  identities: net.identidadesRed ?? [],
  newIdentity: '',
  color1: net.color1 ?? AppColors.primary,
  color2: net.color2 ?? AppColors.white,
  imagen: pictureAt(net.urlImagen),
  imagenPublica: pictureAt(net.urlImagenPublica),
});

/** What the person has changed, and the identities that they changed. */
export type Touched = Partial<NetDraft> & { identitiesBefore?: IdentityRecord[] };

/** What was touched, over what others have made of the rest. */
export function draftOver(net: NetRecord, { identities, identitiesBefore = [], ...others }: Touched): NetDraft {
  const stored = draftOf(net);
  // A new one may have been saved without an answer. No two have the same name.
  const isHeld = ({ nombre }: IdentityRecord) => stored.identities.some((one) => one.nombre === nombre);
  // An identity with a temporary id is dropped if the net already has its name: a typed "Ventas"
  // with id -1 gives way to a stored "Ventas" with id 41, so it isn't added twice.
  const mine = identities?.filter((one) => one.idIdentidad > 0 || !isHeld(one));
  // The merge by id takes the person's list, the list they started from and the one stored now, so
  // that edits on both sides can be told apart. If the identities weren't touched, the stored ones
  // are used as they are.
  const merged = mine && mergeLists(mine, identitiesBefore, stored.identities, ({ idIdentidad }) => idIdentidad);
  return { ...stored, ...others, identities: merged ?? stored.identities };
}

/** Only what differs from the net. An empty name or description is no change. */
export function changesOf(net: NetRecord, touched: Partial<NetDraft>): NetChanges {
  const was = draftOf(net);
  const now = { ...was, ...touched };
  // Trimming only tests for a blank text; the value goes out as it was typed.
  const text = (field: 'nombre' | 'descripcion' | 'color1' | 'color2') =>
    now[field].trim() && now[field] !== was[field] ? now[field] : undefined;
  // Three answers: a new picture gives its name, a removed one gives null, and undefined means no
  // change. An untouched stored picture has no name, so it also gives undefined.
  const picture = (field: 'imagen' | 'imagenPublica') => (now[field] ? now[field].name : was[field] ? null : undefined);
  const typed = text('descripcion');
  const described = typed && (esRedEncuesta(net) ? describePoll(net.descripcion, typed) : describeText(typed));
  // The account is compared in its packed form, so a change to any of its fields is noticed at
  // once. If it differs, it takes the place of the description, which mail nets use to store it.
  const account = writeMailAccount(now);
  const identities = writeIdentities(now.identities);
  // Removed identities are those of the record whose id is no longer in the draft: with 3, 5 and 8
  // before and 3 and 8 now, the list sent is "5".
  const kept = new Set(now.identities.map(({ idIdentidad }) => idIdentidad));
  const changes: NetChanges = {
    nombre: text('nombre'),
    descripcion: account === writeMailAccount(was) ? described : { descripcion: account },
    color1: text('color1'),
    color2: text('color2'),
    imagen: picture('imagen'),
    imagenPublica: picture('imagenPublica'),
    ...(now.oneWay !== was.oneWay && { [now.oneWay ? 'setUnidireccionalidad' : 'unsetUnidireccionalidad']: true }),
    ...(identities !== writeIdentities(was.identities) && {
      identidades: identities,
      idsIdentidadesEliminadas: was.identities.flatMap(({ idIdentidad: id }) => (kept.has(id) ? [] : [id])).join(','),
    }),
  };
  // Undefined means unchanged and is taken out here, while null stays because it removes a
  // picture. An object without keys therefore means there is nothing to save.
  return Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
}

/** The values of the second page of a new net, which start anew with another kind of page. */
export function advancedDefaults() {
  // Both servers start at the mail host of the platform's domain. It is worked out at each call,
  // so the domain in use at that moment counts.
  const mailHost = `mail.${platformDomain()}`;
  return {
    oneWay: false,
    identities: [],
    newIdentity: '',
    idPropietario: undefined,
    administradaPorGestor: false,
    encrypted: false,
    password: '',
    provider: undefined,
    email: '',
    emailUser: '',
    emailPassword: '',
    synEmail: true,
    imapEmail: mailHost,
    imapPort: '993',
    imapTlsEmail: true,
    smtpEmail: mailHost,
    smtpPort: '25',
    smtpSslEmail: false,
  };
}

/**
 * The advanced values come from the same function that resets the second page, so a new net and a
 * reset page start alike.
 */
export const emptyNet = (): NewNetDraft => ({
  ...advancedDefaults(),
  nombre: '',
  descripcion: '',
  favorita: false,
  color1: AppColors.primary,
  color2: AppColors.white,
  imagen: null,
  imagenPublica: null,
});

/** A server that the provider doesn't name is the one that was typed. */
export const typesServer = (provider: MailProviderRecord, server: 'imapEmail' | 'smtpEmail') =>
  provider.nombre === 'Personalizado' || !provider[server];

/**
 * The provider's own servers replace the typed ones, each with its port, so a leftover host is
 * never paired with a port from elsewhere. Ports become text, as the account keeps them; a port
 * that the provider leaves undefined becomes an empty text.
 */
function accountAt(provider: MailProviderRecord, typed: MailAccount): MailAccount {
  const { imapEmail = '', imapPortEmail = '', smtpEmail = '', smtpPortEmail = '' } = provider;
  return {
    ...typed,
    ...(!typesServer(provider, 'imapEmail') && { imapEmail, imapPort: String(imapPortEmail) }),
    ...(!typesServer(provider, 'smtpEmail') && { smtpEmail, smtpPort: String(smtpPortEmail) }),
  };
}

/** What creates the net, or the text that tells why it cannot be created yet. */
export function newNetParams(draft: NewNetDraft): NewNetParams | TextKey {
  const { idTipoRed: type = 0, color1, color2, favorita, provider, encrypted, password } = draft;
  // An unset type is tested as 0. Callers tell the outcomes apart by kind: a text is a message
  // key, an object is the request.
  if (!typeNetCanCreateInApp.includes(type)) return 'MVL_existen_campos_requeridos_vacios';
  const common = {
    idTipoRed: type,
    nombre: draft.nombre.trim(),
    descripcion: describeText(draft.descripcion.trim()),
    color1,
    color2,
    favorita,
    imagen: draft.imagen?.name ?? null,
    imagenPublica: draft.imagenPublica?.name ?? null,
  };
  // The checks run from the simplest type to the fullest. A documentation net leaves here with the
  // common fields alone, so owner, direction and identities are not sent for it.
  if (type === idTipoRed.documentacion) return common;
  // Fixed values for the fields that a mail net doesn't let the person choose; the other types
  // overwrite most of them below.
  const plain = {
    administradaPorGestor: 0,
    unidireccionalidad: 0,
    identidades: '',
    idPropietario: ownerKinds.person,
  } as const;
  if (type === idTipoRed.email) {
    if (!provider) return 'MVL_existen_campos_requeridos_vacios';
    // descripcion comes last so that the packed account replaces the ordinary description.
    return { ...common, ...plain, descripcion: writeMailAccount(accountAt(provider, draft)) };
  }
  const net = {
    ...common,
    ...plain,
    unidireccionalidad: draft.oneWay,
    identidades: writeNewIdentities(draft.identities),
    idPropietario: draft.idPropietario ?? ownerKinds.person,
  };
  // Only conversation nets go further, so a password left in the draft of another type is neither
  // checked nor sent.
  if (type !== idTipoRed.conversacion) return net;
  if (encrypted && !isValidPassword(password)) return 'MSG_contrasena_quelva_no_valida_DESC';
  // The password field is added only when encryption is on, and then in the form that
  // getEncryptedPassword returns, not as typed.
  return {
    ...net,
    administradaPorGestor: draft.administradaPorGestor,
    ...(encrypted && { passwordDeCifrado: getEncryptedPassword(password) }),
  };
}
