/*
 * Saves the signed-in person's own details, such as names, picture and mood. Each change is one
 * repeatable call, and all but the names then update the user slice. Most store the values the
 * caller gave, but the picture's address comes from the answer.
 */
import type { MoodPhraseRecord, PersonOccupation } from '@/core/records';
import { saveOnServer } from '@/service/callServer';
import { userSlice } from '../userSlice';
import { withTokenInDock } from './userData';

const { actions } = userSlice;

export type PersonalNames = { nombre: string; apellido1: string; apellido2: string };

export const updatePersonalData = (names: PersonalNames) =>
  saveOnServer('personas_cambiarDatosPersonales', names, { repeatable: true });

/** `fileName` is the server's name of an uploaded picture. */
export const updateProfileAvatar = (params: { fileName: string }) =>
  saveOnServer<{ urlImagen?: string }>('personas_cambiarFotoPerfil', params, {
    store: ({ urlImagen }, { user: { user, token } }) => {
      // The spreads keep the other dock entries and leave the old state untouched; a person
      // without a dock gets one with just the picture.
      const dock = { ...user?.dock, perfil: { ...user?.dock?.perfil, urlImagen } };
      // Only the dock's copy passes through `withTokenInDock`; `urlImagen` is stored as it came.
      return actions.USER_UPDATE_AVATAR_SUCCESS({ urlImagen, dock: withTokenInDock({ dock }, token).dock });
    },
    repeatable: true,
  });

export const updateTimeZone = (params: { timeZone: string }) =>
  saveOnServer('personas_cambiarTimeZone', params, {
    store: () => actions.USER_UPDATE_TIMEZONE_SUCCESS(params),
    repeatable: true,
  });

export const updateUserOccupation = (occupation: Required<PersonOccupation>) =>
  saveOnServer('personas_cambiarOcupacion', occupation, {
    store: () => actions.USER_UPDATE_OCCUPATION_SUCCESS(occupation),
    repeatable: true,
  });

export const setUserMood = ({ idFraseEstadoAnimo, mood }: { idFraseEstadoAnimo: number; mood: MoodPhraseRecord }) =>
  saveOnServer(
    'personas_setEstadoAnimo',
    { idFraseEstadoAnimo },
    {
      analytics: true,
      // The server gets just the id, so the store takes the caller's whole record.
      store: () => actions.USER_SET_USER_MOOD({ mood }),
      repeatable: true,
    },
  );
