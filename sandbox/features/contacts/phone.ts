import { type Feature, method } from '../../core/feature';
import { flag, int, optional, text } from '../../core/params';
import { pusher } from '../../core/push';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { personRecord } from '../../directory/personRecord';
import { personById, persons } from '../../directory/persons';
import { demoActivities } from '../activities/demoActivities';
import { audienceOf, myPost } from '../activities/model';
import { seedCalls } from './calls';

/** By person. */
const missedCalls = defineState(() => new Map([[18, 2]]));

export function missCall(world: World, idPersona: number) {
  const total = (missedCalls(world).get(idPersona) ?? 0) + 1;
  missedCalls(world).set(idPersona, total);
  pusher(world).toPersons([idPersona], { tipo: 'telefono', subtipo: 'nuevaLlamadaPerdida', data: { total } });
}

export const phone: Feature = {
  seed(world) {
    for (const idActividad of [demoActivities.two, demoActivities.six]) seedCalls(world, { idActividad });
  },
  methods: {
    telefono_getContactosLlamablesDeActividad: method(
      { idActividad: int, idComentario: optional(text) },
      (call, ids) => {
        const colleagues = audienceOf(call.world, myPost(call, ids).activity).filter((id) => id !== call.me.idPersona);
        // The last one works in another organisation, and is dialled through its prefix.
        const arrayContactos = [...new Set([...colleagues.slice(0, 8), 103])].map((id) => {
          const {
            idPersona,
            nombre,
            apellidos,
            urlImagen,
            estado,
            estadoAnimo,
            interno,
            idEntorno,
            extensionTelefonica,
          } = personRecord(call, personById(call.world, id));
          const number = interno
            ? { contacto: extensionTelefonica, prefijo: String(idEntorno) }
            : { contacto: `600000${100 + id}` };
          return { idPersona, nombre, apellidos, urlImagen, estado, estadoAnimo, ...number };
        });
        return { arrayContactos };
      },
    ),

    // The agenda of the demo is the directory.
    telefono_agenda_getContactoDeIdContacto: method({ idContacto: int }, ({ world }, { idContacto }) => {
      const { nombre, extensionTelefonica } = persons(world).get(idContacto) ?? refuse('No existe el contacto');
      return { contacto: { idContacto, nombre, contactoPrincipal: extensionTelefonica } };
    }),

    telefono_call_getLlamadaPerdidas: method({ eliminar: flag }, ({ world, me }, { eliminar }) => {
      const total = missedCalls(world).get(me.idPersona) ?? 0;
      if (eliminar) missedCalls(world).delete(me.idPersona);
      return { total };
    }),
  },
};
