/*
 * Answers the calls for fixed lists, such as time zones, languages and phone prefixes. The lists
 * are built once on loading, by `named` or `coded` where entries need ids, and `constant` wraps
 * each in a method that takes no parameters.
 */
import { type Feature, method } from '../../core/feature';
import { badMoods, goodMoods, regularMoods } from '../../directory/moods';
import { timeZones } from './timeZones';

/**
 * Each call gets the same object, so whoever receives it must not alter it.
 */
const constant = (catalogue: object) => method({}, () => catalogue);

/**
 * Object keys are text, hence the conversion back to a number; whole-number keys come out in
 * ascending order.
 */
const named = (idField: string, names: Record<number, string>) =>
  Object.entries(names).map(([id, nombre]) => ({ [idField]: Number(id), nombre }));

/**
 * Ids follow the written order from 1, so España is 1 and Alemania 2. Inserting an entry renumbers
 * those behind it.
 */
const coded = (idField: string, codes: Record<string, string>) =>
  Object.entries(codes).map(([nombre, codigo], index) => ({ [idField]: index + 1, nombre, codigo }));

export const catalogues: Feature = {
  methods: {
    entidades_timeZones_get: constant(timeZones),
    entidades_lenguajes_get: constant(coded('idLenguaje', { Español: 'es', English: 'en', Português: 'pt' })),
    entidades_codigosPaisesTelefonos_get: constant(
      coded('idCodigoPais', {
        España: '+34',
        Alemania: '+49',
        Argentina: '+54',
        Brasil: '+55',
        Chile: '+56',
        Colombia: '+57',
        'Estados Unidos': '+1',
        Francia: '+33',
        Italia: '+39',
        México: '+52',
        Portugal: '+351',
        'Reino Unido': '+44',
      }),
    ),
    entidades_tiposGrupos_get: constant(named('idTipoGrupo', { 1: 'Conversación', 2: 'Tablón', 3: 'Formularios' })),
    entidades_tiposRedes_get: constant(
      named('idTipoRed', {
        1: 'Entorno',
        2: 'Conversación',
        3: 'Firma',
        6: 'Correo',
        7: 'Ofimática',
        16: 'Documentación',
      }),
    ),
    entidades_propietarios_get: constant(named('idPropietario', { 1: 'Persona', 2: 'Administrador' })),
    entidades_frasesEstadosAnimo_get: constant({
      estadosAnimo: {
        frasesEstadosAnimoBueno: goodMoods,
        frasesEstadosAnimoMalo: badMoods,
        frasesEstadosAnimoRegular: regularMoods,
      },
    }),
  },
};
