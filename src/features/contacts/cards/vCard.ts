import type { PersonRecord } from '@/core/records';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { cleanName } from '@/core/utils/UserUtils';
import type { CardConfiguration } from './cardDesign';

const escaped = (value: string | undefined) => (value ?? '').replace(/[\\;,]/g, '\\$&').replace(/\r\n|\r|\n/g, '\\n');

/** Only the photo's line is folded: it is plain ASCII, so no cut falls inside a letter. */
const folded = (line: string) => line.replace(/.{74}(?=.)/g, '$&\r\n ');

type Extras = {
  phone?: string;
  /** In base64. */
  photo?: string;
};

/** The person as a vCard, with those data that the card shows. */
export function buildVCard(person: PersonRecord, shown: CardConfiguration, { phone, photo }: Extras): string {
  const given = cleanName(person.nombre);
  const family = [person.apellido1, person.apellido2].map(cleanName).filter(Boolean).join(' ');
  const lines = [
    'BEGIN:VCARD',
    'VERSION:3.0',
    `N;CHARSET=UTF-8:${escaped(family)};${escaped(given)};;;`,
    `FN;CHARSET=UTF-8:${escaped(`${given} ${family}`.trim())}`,
    shown.showCompany && `ORG;CHARSET=UTF-8:${escaped(person.entorno?.nombre)}`,
    shown.showUserPosition && `TITLE;CHARSET=UTF-8:${escaped(person.ocupacion?.cargo)}`,
    shown.showUserPhone && `TEL;TYPE=WORK:${escaped(phone)}`,
    shown.showUserEmail && `EMAIL:${escaped(decodeEntities(person.email))}`,
    photo && folded(`PHOTO;ENCODING=b;TYPE=${photo.startsWith('iVBOR') ? 'PNG' : 'JPEG'}:${photo}`),
    'END:VCARD',
  ];
  return `${lines.filter(Boolean).join('\r\n')}\r\n`;
}
