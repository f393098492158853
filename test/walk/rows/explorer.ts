/*
 * Opens the file explorer routes. Nets and files come from the server by way of `lake` and
 * `filesNamed`, so the screens get records as the person who walks sees them.
 */
import type { PersonRecord } from '@/core/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';
import { filesNamed } from './files';

async function lake({ ask }: Scene) {
  const nets = await ask<NetRecord[]>('redes_getRedesDePersona', { orden: 1, simplificado: 0 });
  // This net has to be in the list of whoever walks: the cast hides a miss, and reading `grupos`
  // below would then throw.
  const net = nets.find(({ idRed }) => idRed === demoNets.lake) as NetRecord;
  return { net, group: net.grupos?.[0] as GroupRecord };
}

export const explorer = {
  fileExplorer: {},
  files: [
    { params: () => ({ filesTo: 'activities' }) },
    {
      variant: 'person',
      params: () => ({
        filesTo: 'users',
        filesToUser: { idPersona: 2, nombreCompleto: 'Diego Navarro Gil' } satisfies PersonRecord,
      }),
    },
  ],
  messagesUsers: {},
  groups: { params: lake },
  folders: { params: lake },
  carouselFiles: [
    {
      // Three names make three files to page through, where the `office` row has a single one.
      params: async (scene) => ({
        files: await filesNamed(scene, 'Vista desde el lago.jpg', 'Encargo profesional.pdf', 'Factura sospechosa.pdf'),
      }),
    },
    { variant: 'office', params: async (scene) => ({ files: await filesNamed(scene, 'Memoria tipo.docx') }) },
  ],
  editFilename: { params: async (scene) => ({ file: (await filesNamed(scene, 'FACHADA.JPG'))[0] }) },
  newOfficeDocument: {},
  collabora: { params: ({ sandbox }) => ({ urlCollabora: `${sandbox.url}/ofimatica?nombre=Memoria.docx` }) },
} satisfies Rows;
