import { t } from '@/i18n';
import { type Failure, failureText } from '../ServiceFailure';

const TECHNICAL_FRAGMENTS = [
  'Wrong call. Authentication error',
  'Request failed',
  'Network Erro',
  'Función cancelada por timeout',
  'timeout of 0ms exceeded',
  'undefined is not an object',
  'null is not an object',
  'Error ejecutando el SQL',
  'Error en getDatosEntidades_directo',
  'TOKEN inválido',
  'No se ha definido ningún cambio',
  'Todas las llamadas a los WS2.0 deben realizarse mediante un idPersona y un TOKEN',
  'No existe la función [/apps_checkVersion]',
  'Contraseña de cifrado incorrecta',
  'No existe la función',
  'User cancelled upload',
  'canceled',
  // The same stumble as "undefined is not an object", in the words of Hermes and of browsers.
  'Cannot read propert',
];

/** The screen that made the call shows these itself. */
const NOT_FOR_THE_TOAST = [
  'Login incorrecto',
  'Superado el número máximo de intentos fallidos permitidos',
  'Error en los parámetros de entrada',
  'User cancelled upload',
  'canceled',
];

export const getMessageError = (error: unknown) => failureText(error) || t('MSG_se_ha_producido_un_error');

const isFreeOf = (fragments: string[], error: unknown) =>
  !!error && !fragments.some((fragment) => getMessageError(error).includes(fragment));

export const canShowError = (error: unknown) => isFreeOf(TECHNICAL_FRAGMENTS, error);

/** A refusal whose text is meant for people. */
export const hasReason = ({ kind, text }: Failure) => kind === 'refused' && canShowError(text);

export const canShowErrorInToast = (error: unknown) => isFreeOf(NOT_FOR_THE_TOAST, error);
