import { type Feature, method } from '../../core/feature';
import { int, text } from '../../core/params';
import { demand } from '../../core/refusal';
import { fileById, isPicture, mayRead, type StoredFile } from './storedFiles';

export const fileRecord = (file: StoredFile) => ({
  idFichero: file.idFichero,
  nombre: file.name,
  extension: file.extension,
  size: file.bytes.length,
  preview: isPicture(file) ? file.serverFileName : '__generic.png',
  tipoArchivo: file.tipoFichero,
  // An infected file is never stored.
  clamav: { infected: false },
});

export const fileRecords: Feature = {
  methods: {
    ficheros_getFicherosDeIdsFicheros: method({ idsFicheros: text }, ({ world, me }, { idsFicheros }) => {
      const files = idsFicheros.split(',').map((pair) => fileById(world, int(pair.split(':')[0], 'idsFicheros')));
      demand(files.every((file) => mayRead(world, file, me.idPersona)));
      return { ficheros: files.map(fileRecord) };
    }),
  },
};
