/*
 * Builds the legal links as pairs of a translated label and an address. Everything is computed
 * once, when the module loads, so the labels keep the language in force at that moment.
 */
import { AppConfig } from '@/core/AppConfig';
import { webHost } from '@/core/hosts';
import { t } from '@/i18n';

/**
 * The base must come without a closing slash: policy('aviso-legal') appends
 * '/politicas/aviso-legal' to it as is.
 */
const policy = (name: string) => `${AppConfig.publicSiteUrl}/politicas/${name}`;

export const PRIVACY_PAGE = policy('aviso-legal');

export const POLICIES = [
  { label: t('MVL_politicas_de_privacidad'), url: PRIVACY_PAGE },
  { label: t('MVL_politica_de_cookies'), url: policy('politica-cookies') },
  { label: t('MVL_politica_de_seguridad_de_la_informacion'), url: policy('politica-seguridad-informacion') },
  {
    label: t('MVL_politicas_de_proteccion_de_datos', { empresa: AppConfig.companyName }).trim(),
    url: policy('politica-proteccion-datos'),
  },
  {
    label: t('MVL_normativa_de_uso_de_los_sistemas'),
    url: `${webHost()}/docs/Normativa_de_Uso_de_los_Sistemas_de_Informacion.pdf`,
  },
];
