/*
 * Reads and changes the profile of a person: names, picture, time zone, occupation, state, mood
 * and the answers about payroll and privacy. Changes to the person go through `change`, which
 * writes and then announces them. What differs is the check before it: names and picture need the
 * right to edit personal data, other fields apply to the caller without it, and a manager can also
 * set the state of somebody else.
 */
import { authenticate, type Call, type Feature, method, type OpenCall, openMethod } from '../../core/feature';
import { fixed, flag, int, optional, type ParamsOf, readParams, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { acquaintancesOf, organisationCircle, roleIn } from '../../directory/memberships';
import { moodById } from '../../directory/moods';
import { organisationById } from '../../directory/organisations';
import { permissionsOf } from '../../directory/permissions';
import { NO_NAME, type Person } from '../../directory/person';
import { announceChange, ownRecord, personRecord, pictureAddress } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { timeZones } from '../catalogues/timeZones';
import { fileByServerName, isPicture } from '../files/storedFiles';
import { personOfOpenReminder } from '../signIn/reminders';
import { fieldsToFill, privacyPolicy } from './welcome';

const DISCONNECTED = 5;
/**
 * Shared by the two methods that change names, so both take the same fields and go through
 * `checkedNames`.
 */
const names = { nombre: text, apellido1: text, apellido2: optional(text) };

/**
 * Replaces just the fields given, on the person object itself. Writing comes first, so the
 * announcement is made with the new values in place. Checks belong before this call, as nothing
 * here is undone.
 */
function change(call: OpenCall, person: Person, fields: Partial<Person>) {
  Object.assign(person, fields);
  announceChange(call, person);
}

/**
 * Returns the caller once the right to edit is confirmed, so it can stand directly where a person
 * is expected.
 */
function editor({ me }: Call) {
  demand(permissionsOf(me).puedeModificarDatosPersonales);
  return me;
}

/**
 * Outer spaces are removed before storing. A second surname that is missing or blank becomes
 * `NO_NAME`, while a blank name or first surname is refused.
 */
function checkedNames({ nombre, apellido1, apellido2 }: ParamsOf<typeof names>) {
  if (!nombre.trim() || !apellido1.trim()) refuse('El nombre y el primer apellido son obligatorios');
  return { nombre: nombre.trim(), apellido1: apellido1.trim(), apellido2: apellido2?.trim() || NO_NAME };
}

const setPayroll = (subirNomina: boolean) =>
  method({}, (call) => {
    // The organisation has to allow payroll uploads for turning them on; turning them off needs no
    // such leave. Either choice also stops the question from being asked.
    demand(!subirNomina || organisationById(call.me.idEntorno).subirNomina);
    change(call, call.me, { subirNomina, preguntarSubirNomina: false });
  });

export const profile: Feature = {
  methods: {
    // `idPersona` names the caller, so another person is asked for with `idOtraPersona`.
    personas_getDatosPersonaDeIdPersona: method({ idOtraPersona: optional(int) }, (call, { idOtraPersona }) => {
      const { world, me } = call;
      // `tratarVersion` must be true just when no `idOtraPersona` is sent. A declared parameter
      // could not depend on another one, so it is checked here on the raw value.
      if (idOtraPersona === undefined) fixed(true)(call.raw.tratarVersion, 'tratarVersion');
      if (idOtraPersona === undefined || idOtraPersona === me.idPersona) return ownRecord(call, me);
      // Reached for another person only; callers who name themselves have already got their own
      // record.
      demand(acquaintancesOf(world, me.idPersona).has(idOtraPersona));
      return personRecord(call, personById(world, idOtraPersona));
    }),

    personas_cambiarDatosPersonales: openMethod(names, (call, params) => {
      const fields = checkedNames(params);
      // An authorization header selects the person of an open reminder, which skips `editor`.
      // Without the header the caller is authenticated and must have the right to edit.
      change(call, call.headers.authorization ? personOfOpenReminder(call) : editor(authenticate(call)), fields);
    }),

    personas_guardarCamposPersonales: method({ datos: record }, (call, { datos }) =>
      change(call, editor(call), checkedNames(readParams(names, datos))),
    ),

    personas_cambiarFotoPerfil: method({ fileName: text }, (call, { fileName }) => {
      const me = editor(call);
      const file = fileByServerName(call.world, fileName);
      // A file uploaded by somebody else cannot be used, even if its name is known.
      demand(file.idPersona === me.idPersona);
      if (!isPicture(file)) refuse('El fichero no es una imagen');
      // Opened to everyone only after the owner and the type are checked, so a refused file keeps
      // its audience.
      file.audience = 'everyone';
      change(call, me, { nombreImagen: fileName });
      // Built after `change`, so the address is made from the updated person.
      return { urlImagen: pictureAddress(call, me) };
    }),

    personas_cambiarTimeZone: method({ timeZone: text }, (call, { timeZone }) => {
      if (!timeZones.some(({ nombre }) => nombre === timeZone)) refuse('No existe la zona horaria');
      change(call, call.me, { timeZone });
    }),

    personas_cambiarOcupacion: method(
      { departamento: optional(text), cargo: optional(text), centroTrabajo: optional(text) },
      (call, { departamento = '', cargo = '', centroTrabajo = '' }) =>
        change(call, call.me, { ocupacion: { departamento, cargo, centroTrabajo } }),
    ),

    personas_setEstadoPersona: method(
      { idEstadoPersona: int, idPersonaEstado: optional(int), forzarDesconexion: flag },
      (call, { idEstadoPersona, idPersonaEstado, forzarDesconexion }) => {
        const { world, me, push } = call;
        if (idEstadoPersona < 0 || idEstadoPersona > 7) wrongParam('idEstadoPersona');
        const person = personById(world, idPersonaEstado ?? me.idPersona);
        // The role is looked up in the organisation of the person being changed, not in the
        // caller's.
        const manages = roleIn(world, organisationCircle(person.idEntorno), me.idPersona) === 'manager';
        // For their own state even a manager needs the personal permission; for another person the
        // manager role decides.
        demand(person === me ? permissionsOf(me).puedeCambiarSuEstadoPersonal : manages);

        // Two fives tell a forced disconnection from the one that the schedule makes.
        const forced =
          idEstadoPersona === DISCONNECTED && (forzarDesconexion || person.desconexionDigital.estaEnHorarioLaboral);
        // Read before `change` replaces `estado`, or the previous state would be lost.
        const before = person.estado.idEstadoPersona;
        // An earlier 5 is not carried over, as 5 with 5 would read as forced. Going from 2 to a
        // scheduled 5 stores 5 with 2, going from 5 to 1 stores 1 with 0, and a forced
        // disconnection stores 5 with 5.
        const idEstadoPrevio = forced ? DISCONNECTED : before === DISCONNECTED ? 0 : before;
        change(call, person, { estado: { idEstadoPersona, idEstadoPrevio } });
        // Goes to the acquaintances of the person who was changed, who need not be those of the
        // caller. `person.estado` already holds the new state here.
        push.toPersons(acquaintancesOf(world, person.idPersona), {
          tipo: 'persona',
          subtipo: 'cambioEstadoPersona',
          data: { idPersona: person.idPersona, ...person.estado },
        });
      },
    ),

    personas_setEstadoAnimo: method({ idFraseEstadoAnimo: int }, (call, { idFraseEstadoAnimo }) =>
      change(call, call.me, { estadoAnimo: moodById(idFraseEstadoAnimo) ?? refuse('No existe el estado de ánimo') }),
    ),

    personas_setSubirNomina: setPayroll(true),
    personas_unsetSubirNomina: setPayroll(false),
    personas_setNoVolverAPreguntarSubirNomina: method({}, (call) =>
      change(call, call.me, { preguntarSubirNomina: false }),
    ),

    personas_getTextosPoliticaPrivacidad: method({ paraLogin: fixed(1) }, ({ me }) =>
      privacyPolicy(organisationById(me.idEntorno)),
    ),
    personas_aceptarPoliticaPrivacidad: method({}, (call) => change(call, call.me, { aceptaPoliticaPrivacidad: true })),
    personas_getListadoCamposARellenar: method({}, ({ me }) => fieldsToFill(me)),
  },
};
