/*
 * Sends documents round signature nets and records how each journey ends. Sending stores a copy of
 * the file, publishes it in the first net's inbox group and keeps the other nets in `journeys`. An
 * answer takes the copy out of its inbox and publishes it again, for the next waiting net or in a
 * closing group of the net that answered last. The original takes the final state when the journey
 * is over. Signing with Autofirma stands apart: it stores a second, signed file and adds it as a
 * comment, without touching `journeys`.
 */
import { DAY } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { fixed, int, ints, type Reader, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { personById } from '../../directory/persons';
import { activityById, allActivities, audienceOf, type NewPost } from '../activities/model';
import { publishActivity, publishComment, removeActivity } from '../activities/publish';
import { written } from '../activities/writing';
import { type DemoFile, seedThread } from '../files/demoFiles';
import { fileRecord, fileRights } from '../files/fileRecords';
import { myFile, type StoredFile, storeFile } from '../files/storedFiles';
import { allInstances, printForm } from '../forms/instances';
import { demandPassword, myNet, netById } from '../nets/access';
import { demoNets } from '../nets/demoNets';
import { GROUP_TYPES, NET_TYPES } from '../nets/model';
import { certificateMethods, unlockCertificate } from './certificates';
import { signingServices } from './signingApp';

/** By the id of the copy that travels: the file that it was made of, and the nets that are still to sign. */
const journeys = defineState(() => new Map<number, { original: StoredFile; waiting: number[] }>());

/**
 * Finds where in a net a document belongs, as the two ids that a post spreads in. A net without a
 * group of the wanted type is refused here.
 */
const groupOf = (world: World, idRed: number, type: number) => ({
  idRed,
  idGrupo: (
    netById(world, idRed).groups.find(({ idTipoGrupo }) => idTipoGrupo === type) ?? refuse('No es una red de firma')
  ).idGrupo,
});

const postOf = ({ me }: Call, texto: string, mentions: number[] = []): NewPost => ({
  idPersona: me.idPersona,
  texto,
  mentions,
});

function setState({ world, push }: Call, file: StoredFile, firma: StoredFile['firma']) {
  file.firma = firma;
  const activity = allActivities(world).get(file.place?.idActividad ?? 0);
  if (activity)
    push.toPersons(audienceOf(world, activity), {
      tipo: 'fichero',
      subtipo: 'firmado',
      data: { idActividad: activity.idActividad },
    });
}

function sendThrough(call: Call, original: StoredFile, nets: number[], post: NewPost) {
  // The list [31, 32, 33] makes 31 the first inbox and leaves [32, 33] waiting. An empty list has
  // no first element, so the default runs and rejects the parameter.
  const [first = wrongParam('idRedFirma'), ...waiting] = nets;
  // Covers the waiting nets as well, before the copy is stored, because `answer` later takes its
  // next net without testing the type again.
  demand(nets.every((idRed) => myNet(call, idRed).idTipoRed === NET_TYPES.firma));
  const { name, bytes } = original;
  const copy = storeFile(call.world, { idPersona: call.me.idPersona, name, bytes, tipoFichero: 1, firma: 'ENVIADO' });
  journeys(call.world).set(copy.idFichero, { original, waiting });
  publishActivity(call, { ...post, ...groupOf(call.world, first, GROUP_TYPES.toSign), files: [copy] });
  setState(call, original, 'ENVIADO');
  return true;
}

/**
 * Shared gate of the methods that end in `answer`: it stops them before a mail goes out, a
 * certificate is unlocked or the document moves.
 */
function waitingFile(call: Call, idFichero: number) {
  const file = myFile(call, idFichero);
  if (!fileRights(call, file).puedeSerFirmado) refuse('El documento ya no está pendiente de firma');
  return file;
}

/** The document leaves its inbox: for the next net's, or for the group of the signed or the rejected. */
function answer(call: Call, file: StoredFile, firma: StoredFile['firma'], post: NewPost) {
  const { world } = call;
  const inbox = activityById(world, file.place?.idActividad ?? 0);
  const journey = journeys(world).get(file.idFichero);
  // `shift` also shortens the stored list. With [32, 33] waiting, the first signature sends the
  // copy to 32, the second to 33, and the third finds nothing and closes the journey. A rejection
  // skips the waiting nets, and a file without a journey, such as a seeded one, closes at its
  // first answer.
  const next = firma === 'RECHAZADO' ? undefined : journey?.waiting.shift();
  const place = next
    ? groupOf(world, next, GROUP_TYPES.toSign)
    : groupOf(world, inbox.idRed, firma === 'RECHAZADO' ? GROUP_TYPES.rejected : GROUP_TYPES.signed);
  removeActivity(call, inbox);
  // While nets are still waiting, the copy keeps the state it was sent with.
  if (!next) file.firma = firma;
  publishActivity(call, { ...post, ...place, files: [file] });
  if (!next && journey) setState(call, journey.original, firma);
  return true;
}

/**
 * Makes a reader for whole numbers from 0 to `most`, both included: `upTo(270)` takes 0 and 270
 * and rejects 271 and -1 under the parameter's name.
 */
const upTo =
  (most: number): Reader<number> =>
  (value, name) =>
    int(value, name) >= 0 && int(value, name) <= most ? int(value, name) : wrongParam(name);

const said = { texto: text, idsPersonasEntornosMencionadas: written.idsPersonasEntornosMencionadas };
const placed = { posicionX: upTo(595), posicionY: upTo(842), orientacion: upTo(270), numPagina: fixed(0) };

// biome-ignore format: a table
const DEMO: [idRed: number, type: number, idPersona: number, titulo: string, file: DemoFile][] = [
  [demoNets.signature, GROUP_TYPES.toSign, 2, 'Certificación de obra n.º 4', ['Certificación 04.pdf', { firma: 'ENVIADO', length: 3 }]],
  [demoNets.signature, GROUP_TYPES.toSign, 11, 'Contrato del topógrafo', ['Contrato de topografía.pdf', { firma: 'ENVIADO', length: 12 }]],
  [demoNets.signature, GROUP_TYPES.signed, 1, 'Certificación de obra n.º 3', ['Certificación 03.pdf', { firma: 'FIRMADO', length: 3 }]],
  [demoNets.signature, GROUP_TYPES.rejected, 1, 'Precio contradictorio', ['Precio contradictorio.pdf', { firma: 'RECHAZADO' }]],
  [demoNets.siteSignature, GROUP_TYPES.toSign, 13, 'Acta de replanteo', ['Acta de replanteo.pdf', { firma: 'ENVIADO' }]],
  [demoNets.staffSignature, GROUP_TYPES.signed, 12, 'Entrega de equipos de protección', ['Entrega de equipos.pdf', { firma: 'GRAFOMÉTRICA' }]],
];

export const signatures: Feature = {
  seed(world) {
    for (const [index, [idRed, type, idPersona, titulo, file]] of DEMO.entries()) {
      // Each row is a day older than the one above: 380 days before the world's creation for the
      // first, 385 for the sixth.
      seedThread(
        world,
        { ...groupOf(world, idRed, type), idPersona, titulo },
        [file],
        world.createdAt - (380 + index) * DAY,
      );
    }
  },

  methods: {
    ...certificateMethods,
    ...signingServices,

    firma_enviarDocumentosAFirmar: method({ ...said, idsFicheros: int, idRedFirma: ints }, (call, params) => {
      const file = myFile(call, params.idsFicheros);
      demand(fileRights(call, file).puedeEnviarseAFirma);
      return sendThrough(
        call,
        file,
        params.idRedFirma,
        postOf(call, params.texto, params.idsPersonasEntornosMencionadas),
      );
    }),

    firma_firmarFirmaCertificadoFormulario: method({ idActividadFormulario: int, idsRedes: ints }, (call, params) => {
      const form =
        allInstances(call.world).get(params.idActividadFormulario) ?? refuse('No existe el formulario', { http: 404 });
      // Comes before `printForm`, so nothing is printed when the password is refused.
      demandPassword(call, myNet(call, form.idRed));
      return sendThrough(
        call,
        printForm(call.world, form),
        params.idsRedes,
        postOf(call, '<p>Formulario para firmar</p>'),
      );
    }),

    firma_firmarDocumentos: method(
      { ...said, ...placed, idsFicheros: int, idCertificado: int, password: text, tipoFirma: text },
      (call, params) => {
        const file = waitingFile(call, params.idsFicheros);
        if (!['larga', 'corta', 'qr'].includes(params.tipoFirma)) wrongParam('tipoFirma');
        // The result is not used, so a certificate can stop the signing just by throwing, and that
        // has to happen before `answer` moves the document.
        unlockCertificate(call, params.idCertificado, params.password);
        return answer(call, file, 'FIRMADO', postOf(call, params.texto, params.idsPersonasEntornosMencionadas));
      },
    ),

    // The signer gets a mail, and counts as having drawn the signature at once.
    firma_firmarGrafometricaDeDocumento: method(
      {
        ...placed,
        texto: text,
        idFichero: int,
        idPersonaQueFirma: int,
        nombrePersonaQueFirma: text,
        emailPersonaQueFirma: text,
        idCodigoPais: int,
        telefono: text,
        ancho: int,
        alto: int,
      },
      (call, params) => {
        const file = waitingFile(call, params.idFichero);
        // Takes 6 to 15 characters, digits and spaces alike: '600 123 456' has 11 and passes,
        // while a leading plus sign is refused.
        if (!/^[\d ]{6,15}$/.test(params.telefono)) refuse('El teléfono no es válido');
        // An id above zero means a person of the directory, whose stored address wins over the one
        // sent along; with zero or less the address from the parameters is used.
        const to =
          params.idPersonaQueFirma > 0
            ? personById(call.world, params.idPersonaQueFirma).email
            : params.emailPersonaQueFirma;
        sendMail(call.world, { to, subject: `Firma: ${file.name}`, text: 'Tienes un documento pendiente de firma.' });
        return answer(call, file, 'GRAFOMÉTRICA', postOf(call, params.texto));
      },
    ),

    firma_rechazarDocumentos: method({ ...said, idsFicheros: int }, (call, params) =>
      answer(
        call,
        waitingFile(call, params.idsFicheros),
        'RECHAZADO',
        postOf(call, params.texto, params.idsPersonasEntornosMencionadas),
      ),
    ),

    firma_firmarConAutofirma: method(
      {
        idFichero: int,
        pdf: text,
        imagenFirma: text,
        idActividadFormulario: fixed(-1),
        idActividadFormularioComponente: fixed(-1),
      },
      (call, params) => {
        const { name, place } = myFile(call, params.idFichero);
        // Decoding does not throw on malformed base64, it skips what it cannot read, so the test
        // of the first four bytes is what turns away content that is no PDF.
        const bytes = Buffer.from(params.pdf, 'base64');
        if (!bytes.subarray(0, 4).equals(Buffer.from('%PDF'))) refuse('El documento firmado no es un PDF');
        // 'Plano.PDF' and 'Plano' both become 'Plano (firmado).pdf', because the ending is
        // optional in the pattern and its case is ignored.
        const signed = storeFile(call.world, {
          idPersona: call.me.idPersona,
          name: name.replace(/(\.pdf)?$/i, ' (firmado).pdf'),
          bytes,
          tipoFichero: 2,
          firma: 'FIRMADO',
        });
        const activity = allActivities(call.world).get(place?.idActividad ?? 0);
        if (activity) publishComment(call, activity, { ...postOf(call, '<p>Documento firmado</p>'), files: [signed] });
        return { ficherosComentarios: [fileRecord(call, signed)] };
      },
    ),
  },
};
