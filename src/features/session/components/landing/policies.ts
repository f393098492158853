import { AppConfig } from '@/core/AppConfig';
import { webHost } from '@/core/hosts';

const policy = (name: string) => `${AppConfig.publicSiteUrl}/politicas/${name}`;

export const PRIVACY_PAGE = policy('aviso-legal');

export const POLICIES = [
  { label: 'Políticas de Privacidad', url: PRIVACY_PAGE },
  { label: 'Política de Cookies', url: policy('politica-cookies') },
  { label: 'Política de Seguridad de la información', url: policy('politica-seguridad-informacion') },
  {
    label: `Políticas de Protección de Datos ${AppConfig.companyName}`.trim(),
    url: policy('politica-proteccion-datos'),
  },
  {
    label: 'Normativa de Uso de los Sistemas de Información',
    url: `${webHost()}/docs/Normativa_de_Uso_de_los_Sistemas_de_Informacion.pdf`,
  },
];
