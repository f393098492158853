/*
 * Names the numeric net types and builds from them one test per kind, so that callers ask whether
 * a net is of a kind without handling numbers. The tests differ just in the key they look up.
 */
import { sameId } from '@/core/utils/sameId';
import type { NetRecord } from './records';

// biome-ignore format: a table
export const idTipoRed = {
  entorno: 1, conversacion: 2, firma: 3, personal: 4, registro: 5, email: 6, ofimatica: 7, abierta: 8, libreta: 9,
  encuesta: 10, almacen: 11, asterisk: 13, incidencias: 14, nominas: 15, documentacion: 16, mailings: 17,
  financiera: 18, buzonDeDenuncias: 19, visitas: 20,
} as const;

/**
 * Typed by the table's keys, so a misspelt kind does not compile. A missing net or type reaches
 * sameId as undefined instead of throwing here.
 */
const ofType = (type: keyof typeof idTipoRed) => (net: Partial<NetRecord> | undefined) =>
  sameId(net?.tipoRed?.idTipoRed, idTipoRed[type]);

export const esRedEmail = ofType('email');
export const esRedEntorno = ofType('entorno');
export const esRedPersonal = ofType('personal');
export const esRedEncuesta = ofType('encuesta');
export const esRedRegistro = ofType('registro');
export const esRedAbierta = ofType('abierta');
export const esRedFinanciera = ofType('financiera');
export const esRedVisitas = ofType('visitas');
export const esRedBuzonDeDenuncias = ofType('buzonDeDenuncias');
export const esRedMailings = ofType('mailings');
export const esRedDocumentacion = ofType('documentacion');
export const esRedOfimatica = ofType('ofimatica');
