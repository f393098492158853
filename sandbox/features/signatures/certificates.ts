/*
 * Keeps each person's certificates and the picture of their signature. Certificates of all persons
 * share one list, and each access goes through a filter on the caller, so that another person's id
 * looks like a missing one. Created and uploaded certificates are added the same way, and using
 * one means unlocking it with its password. Signature pictures are held apart, one for each
 * person, as data URLs.
 */
import { createHash } from 'node:crypto';
import jpeg from 'jpeg-js';
import { DAY, formatTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { int, text, upload } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { organisationById } from '../../directory/organisations';
import { hashPassword } from '../../directory/person';
import { namesOf } from '../../directory/personRecord';
import { nameOf } from '../files/fileHost';

/** Of the demo certificates and of uploaded ones, which the sandbox cannot read. It guards nothing real. */
export const DEMO_CERTIFICATE_PASSWORD = 'Certificado.2026';

/**
 * Despite its name, password holds the hash made by hashPassword. fecha is the moment of adding,
 * from which the end of validity is derived.
 */
type Certificate = {
  idCertificado: number;
  idPersona: number;
  nombre: string;
  tipo: string;
  fecha: number;
  password: string;
};

const { manager, regular } = accounts;

const certificates = defineState((world): Certificate[] => {
  const password = hashPassword(DEMO_CERTIFICATE_PASSWORD);
  // The last column is the age in days at the creation of the world.
  const rows = [
    [manager, 'Certificado de Quelva', 'Quelva', 210],
    [manager, 'Colegio de Arquitectos.p12', 'PKCS#12', 64],
    [regular, 'Certificado de Quelva', 'Quelva', 30],
  ] as const;
  return rows.map(([{ idPersona }, nombre, tipo, age], index) => ({
    idCertificado: index + 1,
    idPersona,
    nombre,
    tipo,
    fecha: world.createdAt - age * DAY,
    password,
  }));
});

/**
 * The fields are picked one by one, so the password hash and the owner's id stay out of the
 * answers.
 */
const certificateRecord = ({ me }: Call, { idCertificado, nombre, tipo, fecha }: Certificate) => ({
  idCertificado,
  nombre,
  tipo,
  fecha: formatTime(fecha, me.timeZone).slice(0, -3),
});

/**
 * The filter makes a new array of the same objects: removing something from it would not change
 * the stored list.
 */
const mine = ({ world, me }: Call) => certificates(world).filter(({ idPersona }) => idPersona === me.idPersona);

const myCertificate = (call: Call, id: number) =>
  mine(call).find(({ idCertificado }) => idCertificado === id) ?? refuse('No existe el certificado', { http: 404 });

/**
 * The hashes are compared, never the plain passwords. The caller chooses the status of a wrong
 * password, while an id that is not the caller's gives a 404 in any case.
 */
export function unlockCertificate(call: Call, id: number, password: string, http = 400) {
  const certificate = myCertificate(call, id);
  if (certificate.password !== hashPassword(password))
    refuse('PKCS#12 MAC could not be verified. Invalid password?', { http });
  return certificate;
}

function add(call: Call, nombre: string, tipo: string, password: string) {
  const { world, me } = call;
  const certificate = {
    idCertificado: world.newId(),
    idPersona: me.idPersona,
    nombre,
    tipo,
    fecha: world.clock.now(),
    password: hashPassword(password),
  };
  certificates(world).push(certificate);
  return { certificado: certificateRecord(call, certificate) };
}

/** A flourish of loops, with a segment that holds a whole small picture, as a camera's has. */
function cameraSignature() {
  const draw = (width: number, height: number) => {
    // Four bytes for each pixel, all 255, make an opaque white sheet.
    const data = Buffer.alloc(width * height * 4, 255);
    // The pen moves from left to right while it turns through 34 radians, a little over five
    // loops. The swing shrinks from full height to about 0.3 of it at the end. For the 375 by 180
    // picture the first dot lies at x 56, y 99.
    for (let step = 0; step < 6000; step++) {
      const along = step / 6000;
      const swing = Math.sin(along * 34) * (1 - 0.7 * along);
      const x = Math.round(width * (0.1 + 0.8 * along + 0.05 * Math.cos(along * 34)));
      const y = Math.round(height * (0.55 - 0.1 * along + 0.35 * swing));
      // Each dot is two pixels by two. The furthest x is 0.95 of the width, so on the small
      // picture it rounds to 46 and the dot fills columns 46 and 47, the last of 48.
      for (const row of [y, y + 1])
        data.fill(Buffer.from([20, 40, 120, 255]), (row * width + x) * 4, (row * width + x + 2) * 4);
    }
    return jpeg.encode({ width, height, data }, 85).data;
  };
  const [picture, thumbnail] = [draw(375, 180), draw(48, 24)];
  const head = Buffer.from([0xff, 0xe1, 0, 0]);
  // The length of a JPEG segment counts its own two bytes but not the two of the marker, hence the
  // 2 added to the thumbnail's size.
  head.writeUInt16BE(thumbnail.length + 2, 2);
  // The first two bytes are the marker that starts a JPEG. The new segment must come right after
  // them and before the rest of the picture.
  return `data:image/jpeg;base64,${Buffer.concat([picture.subarray(0, 2), head, thumbnail, picture.subarray(2)]).toString('base64')}`;
}

/** By person. */
export const signatureImages = defineState(() => new Map([[manager.idPersona, cameraSignature()]]));

export const certificateMethods: Feature['methods'] = {
  certificados_getCertificadosDePersona: method({}, (call) => ({
    arrayCertificados: mine(call).map((certificate) => certificateRecord(call, certificate)),
  })),

  certificados_createCertificado: method({ password: text }, (call, { password }) => {
    if (!call.me.ocupacion?.departamento) refuse('Falta el campo [unidad] del sujeto');
    return add(call, 'Certificado de Quelva', 'Quelva', password);
  }),

  certificados_eliminarCertificado: method({ idCertificado: int }, (call, { idCertificado }) => {
    const all = certificates(call.world);
    // Looking up first refuses an id that is not the caller's, so indexOf always finds the object
    // and splice never receives -1, which would remove the last entry of the list.
    all.splice(all.indexOf(myCertificate(call, idCertificado)), 1);
    return true;
  }),

  ficheros_uploadCertificado: method({ file: upload }, (call, { file }) => {
    // Every such file begins as an ASN.1 sequence.
    if (file.bytes[0] !== 0x30) refuse('El fichero no es un certificado', { http: 200 });
    // Only the file's name is kept. The certificate is stored under the demo password, which is
    // therefore the one that unlocks it later.
    return add(call, nameOf(file), 'PKCS#12', DEMO_CERTIFICATE_PASSWORD);
  }),

  ficheros_getDatosCertificado: method({ idCertificado: int, password: text }, (call, { idCertificado, password }) => {
    const { me } = call;
    // A wrong password is answered with status 200 here instead of the default 400.
    const { fecha } = unlockCertificate(call, idCertificado, password, 200);
    // The subject is taken from the caller, who is also the owner, as unlocking has shown. The
    // serial number comes from the id, so it is the same at each call. Validity runs 730 days from
    // fecha: the demo certificate aged 210 days has 520 left when the world is created.
    const datosCertificado = {
      version: 2,
      serialNumber: createHash('sha256').update(String(idCertificado)).digest('hex').slice(0, 16),
      emisor: { commonName: 'Quelva Sandbox', countryName: 'ES' },
      sujeto: {
        commonName: namesOf(me).nombreCompleto,
        organizationName: organisationById(me.idEntorno).nombre,
        emailAddress: me.email,
      },
      validoHasta: formatTime(fecha + 730 * DAY, me.timeZone).slice(0, 10),
      publicKeyPem: '-----BEGIN PUBLIC KEY-----\n-----END PUBLIC KEY-----',
    };
    return { datosCertificado };
  }),

  firma_getImagenFirma: method({}, ({ world, me }) => ({ firmaBase64: signatureImages(world).get(me.idPersona) })),

  firma_addImagenFirma: method({ firmaBase64: text }, ({ world, me }, { firmaBase64 }) => {
    if (!firmaBase64.startsWith('data:image/jpeg;base64,')) refuse('La firma debe ser una imagen JPEG');
    // A new picture replaces the earlier one, including the drawn one that the manager starts
    // with.
    signatureImages(world).set(me.idPersona, firmaBase64);
    return { firmaBase64 };
  }),
};
