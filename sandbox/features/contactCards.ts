import { type Feature, method } from '../core/feature';
import { ALMENDRAL } from '../directory/organisations';

const ACTIVE_CARDS = new Map([[ALMENDRAL, { idTarjetaContacto: 1, nombre: 'Tarjeta del estudio', activa: true }]]);

export const contactCards: Feature = {
  methods: {
    tarjetasContacto_getTarjetaContactoActiva: method({}, ({ me }) => ({
      tarjetaContacto: ACTIVE_CARDS.get(me.idEntorno) ?? null,
    })),
  },
};
