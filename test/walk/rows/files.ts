/*
 * Opens the file routes and gives other rows a way to get file records by name, looking up ids in
 * the sandbox's world and then asking the server for the records.
 */
import type { FileRecord } from '@/features/files/records';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';

export async function filesNamed({ sandbox, ask }: Scene, ...names: string[]) {
  // Ids 4 and 9 would be sent as `4:-1,9:-1`.
  const idsFicheros = names.map((name) => `${demoFileNamed(sandbox.world, name).idFichero}:-1`).join(',');
  return (await ask<{ ficheros: [FileRecord, ...FileRecord[]] }>('ficheros_getFicherosDeIdsFicheros', { idsFicheros }))
    .ficheros;
}

export const files = {
  imagePreview: {
    // The address is built on opening, since it needs the running sandbox's own.
    params: ({ sandbox }) => ({
      file: { idFichero: '_1', nombre: 'obra.jpg' },
      urlImagePreview: `${sandbox.url}/todayLowPhoto?date=26-12-2026`,
    }),
  },
  newFolder: {
    params: () => ({ idRed: demoNets.lake, idGrupo: 1, breadcrumbRoutes: ['Redes', 'Casa del Lago', 'General'] }),
  },
  fileWebViewVisor: { params: () => ({ path: '/documents/copies/downloads/gone.html', displayName: 'Boletín.html' }) },
} satisfies Rows;
