/*
 * Builds the parameters of the signing screens from files, certificates and a signature image that
 * the sandbox answers with. The loaders stack: waiting finds the file to sign, withImage adds the
 * image to it, and the last signing row adds a page and a marker.
 */
import type { NetRecord } from '@/features/nets/records';
import type { CertificateRecord } from '@/features/signatures/records';
import type { Rows, Scene } from '../row';
import { filesNamed } from './files';

const waiting = async (scene: Scene) => ({ file: (await filesNamed(scene, 'Certificación 04.pdf'))[0] });

async function firstCertificate({ ask }: Scene) {
  const { arrayCertificados } = await ask<{ arrayCertificados: [CertificateRecord] }>(
    'certificados_getCertificadosDePersona',
  );
  return { certificate: arrayCertificados[0] };
}

const withImage = async (scene: Scene) => ({
  ...(await waiting(scene)),
  signatureImage: (await scene.ask<{ firmaBase64: string }>('firma_getImagenFirma')).firmaBase64,
});

const text = { texto: 'Documento firmado', idsPersonasEntornosMencionadas: '' };
const signer = {
  idPersonaQueFirma: 2,
  nombrePersonaQueFirma: '',
  emailPersonaQueFirma: '',
  idCodigoPais: 1,
  telefono: '600100200',
};

export const signatures = {
  requestSignature: {
    // Passes at most two nets; slice(0, 2) also accepts a shorter list.
    params: async (scene) => ({
      file: (await filesNamed(scene, 'Contrato de obra.pdf'))[0],
      nets: (await scene.ask<NetRecord[]>('redes_getRedesDePersona', { idTipoRed: 3 })).slice(0, 2),
    }),
  },
  signFile: (['certificado', 'grafometrica', 'rechazar'] as const).map((type) => ({
    variant: type,
    // The type serves twice, as the variant that names the stop, for example signFile-rechazar,
    // and as a parameter of the screen.
    params: async (scene) => ({ ...(await waiting(scene)), type }),
  })),
  signatureSelector: [
    {
      // Without a variant this stop keeps the plain name signatureSelector, while the entry below
      // becomes signatureSelector-box.
      params: async (scene) => ({
        ...(await waiting(scene)),
        ...(await firstCertificate(scene)),
        type: 'certificado',
        text,
      }),
    },
    { variant: 'box', params: async (scene) => ({ ...(await waiting(scene)), type: 'grafometrica', text, signer }) },
  ],
  certificates: {},
  newCertificate: {},
  infoCertificate: { params: firstCertificate },
  signatureDrawer: {},
  autofirmaSelectImageSignature: { params: waiting },
  autofirmaSignatureImagePosition: { params: withImage },
  autofirmaSign: {
    params: async (scene) => ({
      ...(await withImage(scene)),
      signPage: 2,
      marker: { x: 380, y: 720, width: 160, height: 76, turn: 0 },
    }),
  },
} satisfies Rows;
