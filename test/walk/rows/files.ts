import type { PersonRecord } from '@/core/records';
import type { FileRecord } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';

export async function filesNamed({ sandbox, ask }: Scene, ...names: string[]) {
  const idsFicheros = names.map((name) => `${demoFileNamed(sandbox.world, name).idFichero}:-1`).join(',');
  return (await ask<{ ficheros: [FileRecord, ...FileRecord[]] }>('ficheros_getFicherosDeIdsFicheros', { idsFicheros }))
    .ficheros;
}

async function lake({ ask }: Scene) {
  const nets = await ask<NetRecord[]>('redes_getRedesDePersona', { orden: 1, simplificado: 0 });
  const net = nets.find(({ idRed }) => idRed === demoNets.lake) as NetRecord;
  return { net, group: net.grupos?.[0] as GroupRecord };
}

export const files: Rows = {
  imagePreview: {
    params: ({ sandbox }) => ({
      file: { idFichero: '_1', nombre: 'obra.jpg' },
      urlImagePreview: `${sandbox.url}/todayLowPhoto?date=26-12-2026`,
    }),
  },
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
  newFolder: {
    params: () => ({ idRed: demoNets.lake, idGrupo: 1, breadcrumbRoutes: ['Redes', 'Casa del Lago', 'General'] }),
  },
  carouselFiles: [
    {
      params: async (scene) => ({
        files: await filesNamed(scene, 'Vista desde el lago.jpg', 'Encargo profesional.pdf', 'Factura sospechosa.pdf'),
      }),
    },
    { variant: 'office', params: async (scene) => ({ files: await filesNamed(scene, 'Memoria tipo.docx') }) },
  ],
  editFilename: { params: async (scene) => ({ file: (await filesNamed(scene, 'FACHADA.JPG'))[0] }) },
  fileWebViewVisor: { params: () => ({ path: '/documents/copies/downloads/gone.html', displayName: 'Boletín.html' }) },
  newOfficeDocument: {},
  collabora: { params: ({ sandbox }) => ({ urlCollabora: `${sandbox.url}/ofimatica?nombre=Memoria.docx` }) },
};
