import { saveOnServer } from '@/service/callServer';
import { thenRead } from '@/service/soon';
import { getUserData } from './userData';

/** The answers carry nothing: the flags change in the store when the record has been read again. */
const payrollAnswer = (method: string) => () => thenRead(saveOnServer(method, {}, { repeatable: true }), getUserData());

export const setSubirNomina = payrollAnswer('personas_setSubirNomina');
export const unsetSubirNomina = payrollAnswer('personas_unsetSubirNomina');
export const setNoVolverAPreguntarSubirNomina = payrollAnswer('personas_setNoVolverAPreguntarSubirNomina');
