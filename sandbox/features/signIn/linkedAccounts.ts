import { type Feature, method } from '../../core/feature';
import { int, text } from '../../core/params';
import { linksOf } from '../../core/push';
import { refuse } from '../../core/refusal';
import { jsonReply } from '../../core/reply';
import { sessionsOf } from '../../core/sessions';
import { announceChange } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { checkPassword } from './password';
import { hasSecondFactor } from './secondFactor';

export const linkedAccounts: Feature = {
  methods: {
    personas_asociarOtraPersona: method({ email: text, password: text }, (call, { email, password }) => {
      const { world, me } = call;
      const other = checkPassword(world, email, password);
      if (other === me) refuse('No puede vincular su cuenta consigo misma');
      if (me.linkedTo.has(other.idPersona)) refuse('La cuenta ya está vinculada');
      // A link would be a way into that account with the password alone.
      if (hasSecondFactor(world, other)) refuse('Esa cuenta usa doble factor: vincule esta desde ella');
      me.linkedTo.add(other.idPersona);
      other.linkedTo.add(me.idPersona);
      for (const person of [me, other]) announceChange(call, person);
    }),

    personas_desasociarOtraPersona: method({ idOtraPersona: int }, (call, { idOtraPersona }) => {
      const { world, me } = call;
      if (!me.linkedTo.delete(idOtraPersona)) refuse('La cuenta no está vinculada');
      const other = personById(world, idOtraPersona);
      other.linkedTo.delete(me.idPersona);

      // A token that counted for both keeps one: the caller's its caller, any other the person who signed in.
      for (const session of sessionsOf(world, me.idPersona).filter(({ persons }) => persons.has(idOtraPersona))) {
        if (session === call.session) session.idPersona = me.idPersona;
        session.persons = new Set([session.idPersona]);
        const link = linksOf(world).get(session);
        if (link && link.idPersona !== session.idPersona) linksOf(world).delete(session);
      }
      for (const person of [me, other]) announceChange(call, person);
    }),

    // The token stays good for the old person too, so that a device can undo a switch that it could not finish.
    u: method({ SESSION_ID: text }, ({ world, me, session, path }, { SESSION_ID }) => {
      const other = me.linkedTo.has(Number(path)) ? personById(world, Number(path)) : undefined;
      if (!other?.activo || other.bloqueada || SESSION_ID !== session.id) return jsonReply(0);
      session.persons.add(other.idPersona);
      return jsonReply(1);
    }),
  },
};
