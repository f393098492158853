import { toDataURL } from 'qrcode';
import { DAY } from '../../core/clock';
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { flag, int, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { defineState, newSecret } from '../../core/world';
import { ALMENDRAL } from '../../directory/organisations';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { ellipse, everywhere, paint } from '../../drawing/canvas';

type Card = {
  idTarjetaContacto: number;
  idEntorno: number;
  idPersona: number;
  nombre: string;
  activa: boolean;
  changedAt: number;
  posicionesElementos: string;
  configuracionElementos: string;
};

const inks = (color: string) =>
  Object.fromEntries(
    ['company', 'userName', 'userPosition', 'listElementsText', 'listElementsIcon'].map((key) => [
      `${key}Color`,
      color,
    ]),
  );

const cards = defineState(({ createdAt, url }): Card[] => {
  const designs: [nombre: string, idPersona: number, positions: string, configuration: object | string][] = [
    [
      'Tarjeta del estudio',
      1,
      '{}',
      { linearGradientColors: ['#17233D', '#1479BB', '#3FB8AF'], linearGradientAngle: 160, companySize: 30 },
    ],
    ['Papel crema', 12, '{}', { useGradient: false, cardBackgroundColor: '#F7F1E3', ...inks('#17233D') }],
    ['Feria de arquitectura', 1, '{}', { useImage: true, useImageUri: `${url}/fondoTarjeta` }],
    ['Solo el nombre', 17, '{"userName":{"x":0,"y":400}}', { showUserPosition: false, showUserPhone: false }],
    ['Importada', 17, '{"userImage":null', '{"linearGradientColors":null,"companySize":"grande"}'],
  ];
  return designs.map(([nombre, idPersona, posicionesElementos, configuration], index) => ({
    idTarjetaContacto: index + 1,
    idEntorno: ALMENDRAL,
    idPersona,
    nombre,
    activa: index === 0,
    changedAt: createdAt - (90 - 17 * index) * DAY,
    posicionesElementos,
    configuracionElementos: typeof configuration === 'string' ? configuration : JSON.stringify(configuration),
  }));
});

const ownCards = ({ world, me }: Call) => cards(world).filter(({ idEntorno }) => idEntorno === me.idEntorno);

const cardById = (call: Call, id: number) =>
  ownCards(call).find(({ idTarjetaContacto }) => idTarjetaContacto === id) ??
  refuse('No existe la tarjeta de contacto');

const record = (call: Call, { idEntorno: _, idPersona, changedAt, ...card }: Card) => ({
  ...card,
  fecha: new Date(changedAt).toISOString(),
  persona: listedPerson(call, personById(call.world, idPersona)),
});

function activate(call: Call, active: Card) {
  for (const card of ownCards(call)) card.activa = card === active;
}

const ID = { idTarjetaContacto: int };

export const contactCards: Feature = {
  methods: {
    tarjetasContacto_getTarjetasContacto: method({}, (call) => ({
      tarjetasContacto: ownCards(call).map((card) => record(call, card)),
    })),
    tarjetasContacto_getTarjetaContacto: method(ID, (call, { idTarjetaContacto }) => ({
      tarjetaContacto: record(call, cardById(call, idTarjetaContacto)),
    })),
    tarjetasContacto_getTarjetaContactoActiva: method({}, (call) => ({
      tarjetaContacto: record(
        call,
        ownCards(call).find(({ activa }) => activa) ?? refuse('Error al procesar los datos'),
      ),
    })),

    tarjetasContacto_addTarjetaContacto: method(
      { nombre: text, posicionesElementos: text, configuracionElementos: text, activa: flag },
      (call, fields) => {
        const { world, me } = call;
        demand(me.gestor);
        const { idEntorno, idPersona } = me;
        const card = {
          ...fields,
          idTarjetaContacto: world.newId(),
          idEntorno,
          idPersona,
          changedAt: world.clock.now(),
        };
        cards(world).push(card);
        if (card.activa) activate(call, card);
        return { idTarjetaContacto: card.idTarjetaContacto };
      },
    ),
    tarjetasContacto_editTarjetaContacto: method(
      {
        ...ID,
        nombre: optional(text),
        posicionesElementos: optional(text),
        configuracionElementos: optional(text),
        activa: optional(flag),
      },
      (call, fields) => {
        demand(call.me.gestor);
        const given = Object.entries(fields).filter(([, value]) => value !== undefined);
        const card = Object.assign(cardById(call, fields.idTarjetaContacto), Object.fromEntries(given), {
          changedAt: call.world.clock.now(),
        });
        if (card.activa) activate(call, card);
        return { idTarjetaContacto: card.idTarjetaContacto };
      },
    ),
    tarjetasContacto_deleteTarjetaContacto: method(ID, (call, { idTarjetaContacto }) => {
      demand(call.me.gestor);
      cards(call.world).splice(cards(call.world).indexOf(cardById(call, idTarjetaContacto)), 1);
    }),
    tarjetasContacto_activarTarjetaContacto: method(ID, (call, { idTarjetaContacto }) => {
      if (call.me.gestor) activate(call, cardById(call, idTarjetaContacto));
      return { res: call.me.gestor };
    }),
    tarjetasContacto_generarVerificacionContacto: method({}, async ({ origin, me }) => ({
      qrB64: await toDataURL(`${origin}/verificarContacto/${me.idPersona}/${newSecret(8)}`, { width: 560, margin: 1 }),
    })),

    fondoTarjeta: openMethod({}, () => {
      const picture = paint(300, 560, [
        [everywhere, 0x17233d],
        [ellipse(93, 20, 56), 0x1479bb, 0.7],
        [ellipse(3, 173, 63), 0xe8387c, 0.6],
      ]);
      return new Reply('image/png', picture, { 'access-control-allow-origin': '*' });
    }),
  },
};
