import { AppConfig } from '@/core/AppConfig';
import { serviceHost } from '@/core/hosts';
import type { OwnPage } from '@/platform/frame/documents';
import { JPEG_PREFIX } from './components/image/jpegSegments';
import { autofirmaRectangleOf, type Marker } from './SignaturesUtils';

/** The document comes in Base64 from the app, so the page never sees the session's token. */
export type SigningOrder = { pdf: string; params: string[] };

export type SigningMessage = { type?: string; data?: { pdf?: unknown } };

const CLOCK_TOLERANCE_MS = 300_000;

/** The signing app's own library, which hands a document to that app and fetches the result from the signing service. */
export function signingPage(): OwnPage {
  const service = AppConfig.connectionAutofirma.url;
  const text = (value: string) => JSON.stringify(value);
  return {
    base: `${service}/`,
    allow: `connect-src ${service} ${serviceHost()}; frame-src afirma: intent:`,
    body: '',
    style: '',
    script: `${AppConfig.signingLibrary}
;host.listen((order) => {
  const tell = (type, data = {}) => host.post({ type, data });
  const fail = (tipo, err) => tell('error-signature', { tipo, err });
  try {
    tell('init-signature');
    AutoScript.checkTime(AutoScript.CHECKTIME_RECOMMENDED, ${CLOCK_TOLERANCE_MS}, ${text(`${serviceHost()}/test`)});
    AutoScript.setServlets(
      ${text(`${service}/afirma-signature-storage/StorageService`)},
      ${text(`${service}/afirma-signature-retriever/RetrieveService`)},
    );
    AutoScript.cargarAppAfirma();
    tell('downloaded-pdf');
    AutoScript.sign(order.pdf, 'SHA512withRSA', 'PAdES', order.params.join('\\n'), (pdf) => tell('success-signature', { pdf }), fail);
  } catch (error) {
    fail('script', String(error));
  }
});`,
  };
}

export function signatureParams({
  marker,
  signPage,
  signatureImage,
}: {
  marker: Marker;
  signPage: number;
  signatureImage: string;
}) {
  const { lx, ly, rx, ry } = autofirmaRectangleOf(marker);
  const corners = (what: string) =>
    Object.entries({ LowerLeftX: lx, LowerLeftY: ly, UpperRightX: rx, UpperRightY: ry }).map(
      ([corner, value]) => `${what}PositionOnPage${corner}=${value}`,
    );
  return [
    'format=PAdES',
    'layer2Text=Firmado electrónicamente por $$SUBJECTCN$$ en fecha $$SIGNDATE=dd/MM/yyyy HH:mm:ss Z$$',
    'signReason=Firmado desde Quelva',
    'layer2FontFamily=0',
    'layer2FontSize=10',
    'layer2FontStyle=1',
    'layer2FontColor=pink',
    ...corners('signature'),
    `signaturePage=${signPage}`,
    'obfuscateCertText=false',
    // A line break in the picture would begin another parameter.
    `image=${signatureImage.replace(JPEG_PREFIX, '').replace(/\s/g, '')}`,
    `imagePage=${signPage}`,
    ...corners('image'),
  ];
}

/** The address that opens the signing app, or nothing when the page wants to open anything else. */
export const signingAppAddress = (url: string) =>
  /^(afirma|intent):/.test(url) ? url.replace(/^intent/, 'afirma').split('#Intent;')[0] : undefined;
