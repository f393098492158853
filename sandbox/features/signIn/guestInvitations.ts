/*
 * Lets a member invite somebody outside by e-mail and lets that person register as a guest. An
 * invitation is stored under a secret that travels only in its link; the inviter's side lists and
 * deletes by numeric id, while the guest's side presents the secret together with the app's
 * bearer. Accepting turns the invitation into a person, a guest membership and a private chat with
 * the inviter. The methods for the inviter all answer with the refreshed list of invitations sent.
 */
import { ageOf, DAY, formatTime } from '../../core/clock';
import { authenticate, type Call, type Feature, method, type OpenCall, openMethod } from '../../core/feature';
import { sendMail } from '../../core/mail';
import { int, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { defineState, newSecret, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { join, organisationCircle } from '../../directory/memberships';
import { organisationById } from '../../directory/organisations';
import { permissionsOf } from '../../directory/permissions';
import { NO_NAME, newPerson } from '../../directory/person';
import { namesOf } from '../../directory/personRecord';
import { personByEmail, personById, persons } from '../../directory/persons';
import { portrait } from '../../drawing/portrait';
import { tellChat } from '../chats/messages';
import { ChatType, createChat } from '../chats/model';
import { setPassword } from './password';

type Invitation = { id: number; email: string; idInviter: number; sentAt: number; aceptada: boolean };

/**
 * Keyed by the secret of the link. The numeric id inside each entry is what the inviter's list
 * shows and what deletion asks for.
 */
const invitations = defineState(() => new Map<string, Invitation>());

/** The addresses whose invitations lie in the mailbox from the start. */
export const demoInvitations = { open: 'olivia@vidrios-norte.example', accepted: accounts.guest.email };

export const guestLegalNotice = `<p>Conforme al <b>Reglamento General de Protección de Datos</b>, le informamos de que
<b>Quelva Sandbox, S.L.</b> tratará sus datos por cuenta de la organización que le invita, dentro de la actividad de
<b>gestión de usuarios invitados</b>. Para ejercer sus derechos escriba a
<a href="mailto:privacidad@quelva.example">privacidad@quelva.example</a>.</p>`;

const fullName = (world: World, idPersona: number) => namesOf(personById(world, idPersona)).nombreCompleto;

/**
 * The caller supplies sentAt, which dates both the entry and the mail, so that the seed can place
 * invitations in the past.
 */
function sendInvitation(world: World, invitation: Omit<Invitation, 'id'>) {
  // Base64url has no slash or plus sign, so the secret fits into the path of the link without
  // escaping.
  const idB64 = Buffer.from(newSecret(12)).toString('base64url');
  invitations(world).set(idB64, { ...invitation, id: world.newId() });
  const mail = {
    to: invitation.email,
    subject: `${fullName(world, invitation.idInviter)} le invita a Quelva`,
    text: 'Regístrese como invitado para empezar a conversar.',
    link: `${world.url}/invitacionChat/${idB64}`,
  };
  sendMail(world, mail, invitation.sentAt);
}

/** Every installed app knows the bearer, so it opens nothing but the invitation whose secret comes with it. */
function invitationOf({ world, headers }: OpenCall, idB64: string) {
  if (headers.authorization !== world.bearer) refuse('Wrong call. Authentication error', { http: 401 });
  return invitations(world).get(idB64);
}

/**
 * Accepted invitations stay in this list, marked by aceptada, until their inviter deletes them.
 * The secret reaches the inviter only inside the text to be shared.
 */
const sentBy = ({ world, me }: Call) => ({
  arrayChatsInvitaciones: [...invitations(world)]
    .filter(([, { idInviter }]) => idInviter === me.idPersona)
    .map(([idB64, { id, email, aceptada, sentAt }]) => ({
      idChatInvitacion: id,
      email,
      aceptada,
      fechaStr: formatTime(sentAt, me.timeZone).slice(0, 16),
      textoEnlaceSMS: `${namesOf(me).nombreCompleto} le invita a Quelva: ${world.url}/invitacionChat/${idB64}`,
    })),
});

export const guestInvitations: Feature = {
  seed(world) {
    const idInviter = accounts.manager.idPersona;
    const { open, accepted } = demoInvitations;
    sendInvitation(world, { email: accepted, idInviter, sentAt: world.createdAt - 40 * DAY, aceptada: true });
    sendInvitation(world, { email: open, idInviter, sentAt: world.createdAt - 2 * DAY, aceptada: false });
  },

  methods: {
    chats_addConversacionExterna: method({ email: text }, (call, { email }) => {
      const { world, me } = call;
      // Permission comes before the lookup, so a caller without it does not learn whether the
      // address has an account.
      demand(permissionsOf(me).puedeCrearChatsConPersonasQueNoEstanEnQuelva);
      // Only existing persons are turned away. Inviting the same address twice makes two entries
      // with separate secrets, and registering through one of them makes the other unusable,
      // because the address then belongs to a person.
      if (personByEmail(world, email)) refuse('Esa persona ya está en Quelva');
      sendInvitation(world, { email, idInviter: me.idPersona, sentAt: world.clock.now(), aceptada: false });
      return sentBy(call);
    }),

    chats_eliminarConversacionExterna: method({ idChatInvitacion: int }, (call, { idChatInvitacion }) => {
      const all = invitations(call.world);
      // The search runs over everybody's invitations, and refuse never returns, so the
      // destructuring always has an entry to work on.
      const [idB64, invitation] =
        [...all].find(([, { id }]) => id === idChatInvitacion) ?? refuse('No existe la invitación');
      // Since the search was not limited to the caller, this check is what keeps one member from
      // deleting another's invitation.
      demand(invitation.idInviter === call.me.idPersona);
      // Only the invitation goes: a guest who has already registered keeps the account and the
      // chat.
      all.delete(idB64);
      return sentBy(call);
    }),

    chats_getConversacionExterna: openMethod({ idB64: optional(text) }, (call, { idB64 }) => {
      // Without a secret this is the inviter's own list and needs a session; with one, the bearer
      // is enough and a single invitation is shown.
      if (idB64 === undefined) return sentBy(authenticate(call));
      const { world } = call;
      const invitation = invitationOf(call, idB64);
      // An unknown or deleted secret gives an empty list rather than a refusal, unlike the
      // accepting call below.
      if (!invitation) return { arrayChatsInvitaciones: [] };
      const { email, aceptada, idInviter, sentAt } = invitation;
      const { idEntorno, nombreImagen } = personById(world, idInviter);
      const imagen = portrait(nombreImagen.includes('_f'), idInviter).toString('base64');
      const persona = { nombreCompleto: fullName(world, idInviter), imagen };
      const entorno = { nombre: organisationById(idEntorno).nombre };
      const antiguedad = ageOf(call, sentAt);
      return { arrayChatsInvitaciones: [{ idB64, email, aceptada, persona, entorno, antiguedad }] };
    }),

    chats_aceptarConversacionExterna: openMethod(
      { idB64: text, email: text, nombre: text, apellidos: text, password: text },
      (call, { idB64, email, nombre, apellidos, password }) => {
        const { world } = call;
        const invitation = invitationOf(call, idB64);
        // Four different causes share one refusal, so the answer does not tell which applied. The
        // address must equal the invited one exactly, including upper and lower case.
        if (!invitation || invitation.aceptada || invitation.email !== email || personByEmail(world, email)) {
          refuse('La invitación no existe o ya ha sido aceptada', { http: 403 });
        }
        // "García López Ruiz" gives apellido1 "García" and more ["López", "Ruiz"], later joined as
        // "López Ruiz". Blank input splits into one empty string, which the next check refuses.
        const [apellido1, ...more] = apellidos.trim().split(/\s+/);
        if (!nombre.trim() || !apellido1) refuse('El nombre y el primer apellido son obligatorios');

        const { idEntorno } = personById(world, invitation.idInviter);
        const names = { nombre: nombre.trim(), apellido1, apellido2: more.join(' ') || NO_NAME };
        // The guest lands in the inviter's organisation, whose password rule then applies in the
        // next step.
        const guest = newPerson({ idPersona: world.newId(), idEntorno, email, interno: false, ...names });
        // This can still refuse the password, so it runs before the person is stored: a refusal
        // leaves no half-made guest and the invitation open for another try.
        setPassword(world, guest, password);
        persons(world).set(guest.idPersona, guest);
        join(world, organisationCircle(idEntorno), guest.idPersona, 'guest');
        // The entry is the stored object itself, so this change closes the link for later calls.
        invitation.aceptada = true;
        const chat = createChat(world, [invitation.idInviter, guest.idPersona], { idTipoChat: ChatType.private });
        tellChat(call, chat, 'getConversacionesChat');
      },
    ),
  },
};
