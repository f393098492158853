/*
 * Serves a person's private collection of keys and values, kept in each world under the id of
 * their personal net. Both methods reach it through `ownValues`, which admits the owner alone and
 * creates the demo values at first use. Reading another net is passed on to `collectionsOf`, while
 * updating one is rejected.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { int, isRecord, optional, readParams, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState } from '../../core/world';
import { permissionsOf } from '../../directory/permissions';
import { NO_NAME, type Person } from '../../directory/person';
import { personalNetOf } from '../../directory/personRecord';
import { collectionsOf } from '../nets/services';

const COLLECTION = 3;
/**
 * The one `operacion` that an update accepts; a different one rejects the whole transaction.
 */
const STORE_VALUE = 1;

const streets = ['Calle del Almendro', 'Avenida del Puerto', 'Plaza de la Fuente', 'Camino de las Huertas'];

/** Invented from the person's id. Those who have not settled in yet have none. */
function demoValues({ idPersona, nombre, alias, extensionTelefonica }: Person): Record<string, string> {
  // The digits depend on the id alone, so they are the same in each world: person 2 gives
  // 96542674, hence `2674` and `674`.
  const digits = (count: number) => String(idPersona * 48_271_337).slice(-count);
  // The ranges keep the date valid: days 10 to 27, months 01 to 09, years 1975 to 1998. Person 2
  // gets 12/03/1989.
  const values = {
    'Nº identificación personal': `0000${digits(4)}T`,
    'Fecha de Nacimiento': `${10 + (idPersona % 18)}/0${1 + (idPersona % 9)}/${1975 + ((idPersona * 7) % 24)}`,
    'Teléfono de contacto': `600 000 ${digits(3)}`,
    'Teléfono A/A': '',
    Domicilio: `${streets[idPersona % streets.length]} ${3 + (idPersona % 40)}, 2.º B, Valencia`,
    'Nº S/S': `46 0000${digits(4)} 00`,
    Alias: alias === NO_NAME ? '' : alias,
    'Extensión telefónica': extensionTelefonica,
    'Teléfono de trabajo': `960 000 ${digits(3)}`,
  };
  // Keeps the keys and blanks the values, because an update accepts existing keys only.
  return nombre === NO_NAME ? Object.fromEntries(Object.keys(values).map((key) => [key, ''])) : values;
}

const stored = defineState(() => new Map<number, Record<string, string>>());

/** Nobody reads or writes the personal net of another. */
function ownValues({ world, me }: Call, idRed: number) {
  demand(idRed === personalNetOf(me));
  const values = stored(world).get(idRed) ?? demoValues(me);
  // Stores the invented values at first use and hands out the same object, so `redes_updateKVRed`
  // can write into it directly. After that they are not derived from the person again.
  stored(world).set(idRed, values);
  return values;
}

const item = { operacion: int, key: text, value: text };

export const personalData: Feature = {
  methods: {
    redes_getKeyValuesDeIdRed: method({ idRed: int, idColeccionKV: optional(int) }, (call, params) => {
      if (params.idRed !== personalNetOf(call.me)) return collectionsOf(call, params.idRed);
      const keysValues = ownValues(call, params.idRed);
      // Without an id the collection is taken to be 3; asking for another gives an empty object,
      // not an error.
      if ((params.idColeccionKV ?? COLLECTION) !== COLLECTION) return {};
      // Each key doubles as its own description, and its place gives the order, from 0: Alias is
      // 6.
      const keys = Object.keys(keysValues);
      return {
        [COLLECTION]: {
          nombre: 'Datos personales',
          keysValues,
          keysDescripciones: Object.fromEntries(keys.map((key) => [key, key])),
          keysOrdenes: Object.fromEntries(keys.map((key, place) => [key, place])),
        },
      };
    }),

    redes_updateKVRed: method({ idRed: int, transaccion: record }, (call, { idRed, transaccion }) => {
      const values = ownValues(call, idRed);
      demand(permissionsOf(call.me).puedeModificarDatosPersonales);
      const { data } = record(transaccion[COLLECTION], 'transaccion');
      // An empty array passes, as `every` is true for it, and then changes nothing.
      const items = Array.isArray(data) && data.every(isRecord) ? data : wrongParam('transaccion');
      const changes = items.map((raw) => readParams(item, raw));
      if (changes.some(({ operacion }) => operacion !== STORE_VALUE)) wrongParam('operacion');
      // `Object.hasOwn` ignores inherited names such as `toString`. The checks cover all items
      // before the loop below writes the first, so a rejected transaction leaves the values as
      // they were.
      if (changes.some(({ key }) => !Object.hasOwn(values, key))) refuse('No existe la clave en la colección');
      for (const { key, value } of changes) values[key] = value;
    }),
  },
};
