import { escapeHtml } from '@/core/utils/escapeHtml';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import type { IdentityRecord } from './records';

// The server keeps several settings of a net joined in one text, without any escaping.

export interface MailAccount {
  email: string;
  imapEmail: string;
  imapPort: string;
  imapTlsEmail: boolean;
  smtpEmail: string;
  smtpPort: string;
  smtpSslEmail: boolean;
  emailUser: string;
  emailPassword: string;
  synEmail: boolean;
}

const isOn = (field = '') => !!Number.parseInt(field, 10);

const BEFORE_PASSWORD = 8;
const AFTER_PASSWORD = 2;

/** A mail net's `descripcion`. The password may hold ";" itself: it is whatever lies between the other fields. */
export function readMailAccount(descripcion = ''): MailAccount {
  const fields = descripcion.split(';');
  const [email = '', imapEmail = '', imapPort = '', imapTls, smtpEmail = '', smtpPort = '', smtpSsl, emailUser = ''] =
    fields;
  const passwordEnd = Math.max(BEFORE_PASSWORD + 1, fields.length - AFTER_PASSWORD);
  return {
    email,
    imapEmail,
    imapPort,
    smtpEmail,
    smtpPort,
    emailUser,
    imapTlsEmail: isOn(imapTls),
    smtpSslEmail: isOn(smtpSsl),
    emailPassword: fields.slice(BEFORE_PASSWORD, passwordEnd).join(';'),
    synEmail: isOn(fields[passwordEnd]),
  };
}

export function writeMailAccount(account: MailAccount): string {
  const { email, imapEmail, imapPort, imapTlsEmail, smtpEmail, smtpPort, smtpSslEmail, emailUser } = account;
  const before = [
    email,
    imapEmail,
    imapPort,
    Number(imapTlsEmail),
    smtpEmail,
    smtpPort,
    Number(smtpSslEmail),
    emailUser,
  ];
  // A ";" in one of these would move all that follow, the password among them, to another field.
  const safe = before.map((field) => String(field).replaceAll(';', ''));
  return [...safe, account.emailPassword, Number(account.synEmail), -1].join(';');
}

/** The `descripcion` of the nets that only send mail: mailings, visits and complaints. */
export function readSenderAccount(descripcion = '') {
  const [email = '', smtp = '', port = '', ssl, user = ''] = descripcion.split(';');
  return { email, smtp, port, ssl: ssl === '1', user };
}

/** A poll net's `descripcion`. All of it may be HTML, in whose tags and entities a ";" ends no field. */
export function readPoll(descripcion = '') {
  const ends = [...descripcion.matchAll(/<[^<>]*>|&#?\w+;|;/g)].filter(([found]) => found === ';');
  const start = (ends[2]?.index ?? descripcion.length) + 1;
  const fields = getTextWithoutHTML(descripcion.slice(0, start)).split(';');
  const [fechaInicio = '', fechaFin = '', idFormularioPlantilla = ''] = fields.map((field) => field.trim());
  return { fechaInicio, fechaFin, idFormularioPlantilla, descripcionEncuesta: descripcion.slice(start) };
}

/** A description is HTML, and typed as plain text. */
export const describeText = (typed: string) => escapeHtml(typed).replace(/\n/g, '<br>');

/** The same poll, described by a typed text. */
export function describePoll(descripcion: string | undefined, typed: string) {
  const { fechaInicio, fechaFin, idFormularioPlantilla } = readPoll(descripcion);
  return [fechaInicio, fechaFin, idFormularioPlantilla, describeText(typed)].join(';');
}

export const readRegisterFormat = (formatoRegistro = '') => formatoRegistro.split('@@').filter(Boolean);

/** Identities travel joined by "," and ":", so a name may hold neither. One that was made elsewhere may. */
export const identityName = (typed: string) => typed.replace(/[,:]/g, ' ').trim();

export const writeNewIdentities = (identities: readonly IdentityRecord[]) =>
  identities.map(({ nombre = '' }) => identityName(nombre)).join(',');

/** One that isn't saved yet has a negative id. */
export const writeIdentities = (identities: readonly IdentityRecord[]) =>
  identities
    .map(({ idIdentidad, nombre = '', imagen }) =>
      [Math.max(0, idIdentidad), identityName(nombre), imagen ? imagen.replace('data:', '').replace(',', '@') : 0].join(
        ':',
      ),
    )
    .join(',');
