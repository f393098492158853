/*
 * Describes the rows of the fixed lists that the entities actions read; these are types only and
 * do nothing at run time.
 */
import type { MoodPhraseRecord } from '@/core/records';

/**
 * The name is also the identity: the selector uses it as row key and to find the selected zone.
 */
export interface TimeZoneRecord {
  nombre: string;
}

export interface LanguageRecord {
  idLenguaje: number;
  nombre: string;
  codigo: string;
}

export interface PhoneCodeRecord {
  idCodigoPais: number;
  codigo: string;
  nombre?: string;
}

export interface GroupTypeRecord {
  idTipoGrupo: number;
  nombre?: string;
}

export interface NetTypeRecord {
  idTipoRed: number;
  nombre: string;
}

export interface OwnerTypeRecord {
  idPropietario: number;
  nombre: string;
}

/**
 * `sortedPhrases` flattens these three lists into one.
 */
export interface MoodCatalogueRecord {
  estadosAnimo?: {
    frasesEstadosAnimoBueno?: MoodPhraseRecord[];
    frasesEstadosAnimoMalo?: MoodPhraseRecord[];
    frasesEstadosAnimoRegular?: MoodPhraseRecord[];
  };
}
