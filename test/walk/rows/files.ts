import type { Rows } from '../row';

export const files: Rows = {
  imagePreview: {
    params: ({ sandbox }) => ({
      file: { idFichero: '_1', nombre: 'obra.jpg' },
      urlImagePreview: `${sandbox.url}/todayLowPhoto`,
    }),
  },
};
