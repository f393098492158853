import { appState } from '@/platform/appState';
import { geolocation } from '@/platform/geolocation';

const PUBLISHING_METHODS = [
  'actividades_addActividad',
  'comentarios_addComentario',
  'mensajes_addMensaje',
  'chats_nuevoMensajeDeConversacion',
];

// Indoors a fix can take longer than the whole call may; a message matters more than where it was written.
const POSITION_WAIT_MS = 5000;

export async function getPosition() {
  if (appState.current() === 'background') throw new Error('App in background');
  if (!(await geolocation.hasPermission())) throw new Error('No has permissions');
  return geolocation.currentPosition();
}

/** The parameters that tell where something was published; none for other methods or without a position. */
export function positionParams(method: string): Promise<{ latitude?: number; longitude?: number }> {
  return new Promise((resolve) => {
    if (!PUBLISHING_METHODS.includes(method)) return resolve({});
    const timer = setTimeout(() => resolve({}), POSITION_WAIT_MS);
    void getPosition()
      .then(({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }))
      .catch(() => resolve({}))
      .finally(() => clearTimeout(timer));
  });
}
