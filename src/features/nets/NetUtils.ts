import type { NetRecord } from './records';

const VISITS_NET = 20;

export const esRedVisitas = (net: NetRecord) => net.tipoRed?.idTipoRed === VISITS_NET;
