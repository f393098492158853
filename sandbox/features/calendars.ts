/*
 * Serves one personal calendar per person, filled from a fixed agenda placed around the day the
 * world was created. Nothing is stored: each listing computes the events again from `AGENDA` and
 * keeps those that begin within the span asked for.
 */
import { DAY } from '../core/clock';
import { type Feature, method } from '../core/feature';
import { int } from '../core/params';
import type { World } from '../core/world';
import type { Person } from '../directory/person';

const MAY_CHANGE = { puedeEditar: true, puedeEliminar: true };

/** Days from the world's first, the hour, the hours it lasts (24 for all day), and the title. */
const AGENDA = [
  [-7, 10, 1, 'Reunión de equipo'],
  [0, 16, 1, 'Revisión de la semana'],
  [2, 9, 2, 'Formación en prevención'],
  [12, 0, 24, 'Jornada de puertas abiertas'],
] as const;

const calendarOf = ({ idPersona }: Person) => ({
  idCalendario: String(idPersona),
  nombre: 'Personal',
  color: '#1479bb',
  oculto: false,
  permisos: { puedeEditar: true, puedeEliminar: false },
  tipoCalendario: { idTipoCalendario: 1, nombre: 'Personal' },
});

/** Events keep the time on their owner's wall, written as if it were universal time. */
function wallClock(time: number) {
  // Splitting on non-digits turns "2024-03-05T09:00:00.000Z" into 2024, 03, 05, 09, 00 and the
  // rest, so the month counts from 1 here, unlike in the request.
  const [year, month, date, hour, minute] = new Date(time).toISOString().split(/\D/);
  return {
    text: `${date}/${month}/${year} ${hour}:${minute}`,
    parts: { year: Number(year), month: Number(month), date: Number(date), hour: Number(hour), minute: Number(minute) },
  };
}

function eventsOf(world: World, me: Person, from: number, until: number) {
  const { idCalendario, color } = calendarOf(me);
  return AGENDA.flatMap(([days, hour, hours, titulo], index) => {
    // Counted from midnight of the creation day: the entry [2, 9, 2] begins 2.375 days later, at
    // 09:00, and ends at 11:00.
    const begins = (Math.floor(world.createdAt / DAY) + days + hour / 24) * DAY;
    // Only persons with `interno` get events. The start alone decides, so an event begun before
    // `from` is left out even if it is still running.
    if (!me.interno || begins < from || begins >= until) return [];
    // Fractions of a day can miss the exact millisecond, and a Date cuts decimals off; without
    // rounding, 09:00 could read 08:59.
    const [start, end] = [wallClock(Math.round(begins)), wallClock(Math.round(begins + (hours / 24) * DAY))];
    // The number comes from the place in `AGENDA`, not in the result, so an event keeps its id
    // whatever the span.
    return {
      idEvento: `${idCalendario}-${index + 1}`,
      idCalendario,
      titulo,
      descripcion: '',
      fechaInicioStr: start.text,
      fechaInicioObj: start.parts,
      fechaFinStr: end.text,
      fechaFinObj: end.parts,
      diaCompleto: hours === 24,
      timezone: me.timeZone,
      ubicacion: { ubicacion: { ubicacion: '' } },
      repeticion: { esRepeticion: false },
      colorCalendario: color,
      permisos: MAY_CHANGE,
    };
  });
}

const monthWindow = { yearStart: int, monthStart: int, dateStart: int, yearEnd: int, monthEnd: int, dateEnd: int };

export const calendars: Feature = {
  methods: {
    calendar_listOwnCalendars: method({}, ({ me }) => ({ CalendariosPorId: { [me.idPersona]: calendarOf(me) } })),

    calendar_listEvents: method(monthWindow, ({ world, me }, asked) => {
      const from = Date.UTC(asked.yearStart, asked.monthStart, asked.dateStart);
      // The day after the end date is the exclusive limit; `Date.UTC` carries 31 + 1 over into the
      // next month.
      const until = Date.UTC(asked.yearEnd, asked.monthEnd, asked.dateEnd + 1);
      return {
        eventosPorCalendario: { [me.idPersona]: { ...calendarOf(me), eventos: eventsOf(world, me, from, until) } },
      };
    }),
  },
};
