/*
 * Opens the `quirbo` route bare, and with a file's record given.
 */
import type { Rows } from '../row';

export const assistant = {
  quirbo: [{}, { variant: 'document', params: () => ({ ficheroAnalizado: { idFichero: 1, nombre: 'Memoria.pdf' } }) }],
} satisfies Rows;
