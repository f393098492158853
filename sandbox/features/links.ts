/*
 * Answers a decoded short address from a small table kept per world: the suffix picks a ready-made
 * object, returned as it stands, and a suffix the table lacks is refused with code 104-2.
 */
import { type Feature, method } from '../core/feature';
import { text } from '../core/params';
import { refuse } from '../core/refusal';
import { defineState } from '../core/world';

/** What each short address, by its suffix, leads to. */
const shortLinks = defineState(
  ({ url }) =>
    new Map<string, object>([
      ['Tareas', { operacion: 'abrir', data: { tipo: 'seccion', seccion: 'tareas' }, enlace: { idTipoEnlace: 2 } }],
      ['Tienda', { urlNewTab: `${url}/store` }],
    ]),
);

export const links: Feature = {
  methods: {
    enlaces_decodificarEnlace: method(
      { sufijo: text },
      ({ world }, { sufijo }) => shortLinks(world).get(sufijo) ?? refuse('No existe el enlace', { code: '104-2' }),
    ),
  },
};
