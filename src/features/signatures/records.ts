/** Its texts come worded by the server. */
export interface CertificateRecord {
  idCertificado: number;
  nombre?: string;
  tipo?: string;
  fecha?: string;
}

export type SignatureWay = 'certificado' | 'grafometrica' | 'rechazar';

/** The text of the activity that goes with a request, a signature or a rejection. */
export type SignatureText = { texto: string; idsPersonasEntornosMencionadas: string };

/** Who draws the signature: a person of the platform, or with the id -1 anybody, by name and address. */
export type Signer = {
  idPersonaQueFirma: number;
  nombrePersonaQueFirma: string;
  emailPersonaQueFirma: string;
  idCodigoPais: number;
  telefono: string;
};
