import type { Rows } from '../row';

export const assistant: Rows = {
  quirbo: [{}, { variant: 'document', params: () => ({ ficheroAnalizado: { idFichero: 1, nombre: 'Memoria.pdf' } }) }],
};
