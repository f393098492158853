/*
 * Describes the records of meetings and calls; apart from `idReunion` and `idRoom`, their fields
 * may be missing.
 */
import type { Id } from '@/core/utils/sameId';

export type MeetingRecord = { idReunion: Id; nombre?: string; fechaInicio?: string; fechaFin?: string };

export type AudioRoomRecord = { idRoom: Id; permisos?: { puedeUnirse?: boolean } };

/** `idPersona` is who started it. */
export type VideoChatRecord = { idPersona?: Id };
