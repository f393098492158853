import { type Feature, method } from '../../core/feature';
import { badMoods, goodMoods, regularMoods } from '../../directory/moods';
import { timeZones } from './timeZones';

const fixed = (catalogue: object) => method({}, () => catalogue);

const named = (idField: string, names: Record<number, string>) =>
  Object.entries(names).map(([id, nombre]) => ({ [idField]: Number(id), nombre }));

const coded = (idField: string, codes: Record<string, string>) =>
  Object.entries(codes).map(([nombre, codigo], index) => ({ [idField]: index + 1, nombre, codigo }));

export const catalogues: Feature = {
  methods: {
    entidades_timeZones_get: fixed(timeZones),
    entidades_lenguajes_get: fixed(coded('idLenguaje', { Español: 'es', English: 'en', Português: 'pt' })),
    entidades_codigosPaisesTelefonos_get: fixed(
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
    entidades_tiposGrupos_get: fixed(named('idTipoGrupo', { 1: 'General', 2: 'Conversación', 3: 'Formularios' })),
    entidades_tiposRedes_get: fixed(
      named('idTipoRed', {
        1: 'Personal',
        2: 'Conversación',
        3: 'Firma',
        6: 'Correo',
        7: 'Ofimática',
        16: 'Documentación',
      }),
    ),
    entidades_propietarios_get: fixed(named('idPropietario', { 1: 'Persona', 2: 'Administrador' })),
    entidades_frasesEstadosAnimo_get: fixed({
      estadosAnimo: {
        frasesEstadosAnimoBueno: goodMoods,
        frasesEstadosAnimoMalo: badMoods,
        frasesEstadosAnimoRegular: regularMoods,
      },
    }),
  },
};
