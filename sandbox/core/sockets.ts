/*
 * Runs the live channel over Socket.IO. A socket first has to announce itself with "iniSocket",
 * which ties it to the link of a session; after that its events go to the features that handle
 * them. Features also hear when a link is announced and when it loses its last socket. What they
 * push back travels through the same links.
 */
import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import type { Feature } from './feature';
import { flag, isRecord, type RawParams } from './params';
import { type Link, linksOf } from './push';
import { Refusal } from './refusal';
import { sessionById } from './sessions';
import { appendToLog, traffic } from './traffic';
import type { World } from './world';

/** "iniSocket" carries no token: the session's id is the proof, and it must be one of that person. */
function announce(world: World, socket: Socket, data: RawParams): Link | undefined {
  const idPersona = Number(data.idPersona);
  const session = sessionById(world, data.SESSION_ID);
  if (!session?.persons.has(idPersona)) return;

  const known = linksOf(world).get(session);
  // One link serves all sockets of a session, as long as the person stays the same. When the
  // session announces another of its persons, a fresh link takes the place of the old one, so
  // payloads missed by one person are not resent to the other.
  const link: Link = known?.idPersona === idPersona ? known : { session, idPersona, sockets: new Set(), missed: [] };
  linksOf(world).set(session, link);
  link.sockets.add(socket);
  // Empties the list in any case: a socket that does not ask to resume gives up what was missed.
  const missed = link.missed.splice(0);
  const resent = flag(data.reanudarSesion, 'reanudarSesion') ? missed : [];
  if (traffic(world).pushesMuted) return link;
  for (const payload of [...resent, 'getNotificaciones', 'getNotificacionesConBanderas']) socket.emit('send', payload);
  return link;
}

function serveSocket(world: World, features: Feature[], socket: Socket) {
  // Set by "iniSocket". Other events count only while this very link is still the session's in
  // `linksOf`, so they are ignored once the session is closed or its link replaced.
  let link: Link | undefined;
  const leave = () => {
    // `delete` is false for a socket that has already left, so a loss is not reported twice, and a
    // link with another open socket is not lost yet.
    if (!link?.sockets.delete(socket) || link.sockets.size > 0) return;
    for (const feature of features) feature.onLinkLost?.(world, link);
  };
  socket.on('disconnect', leave);
  socket.onAny((event: string, payload: unknown) => {
    const data = isRecord(payload) ? payload : {};
    appendToLog(traffic(world).events, { event, data });
    if (event === 'iniSocket') {
      // Leaving comes first, so that a socket that announces itself again does not stay in its
      // former link. If the new announcement fails, the socket has no link at all.
      leave();
      link = announce(world, socket, data);
      if (link) for (const feature of features) feature.onAnnounced?.(world, link);
    } else if (link && linksOf(world).get(link.session) === link) {
      try {
        for (const { events = {} } of features) if (Object.hasOwn(events, event)) events[event]?.(world, link, data);
      } catch (thrown) {
        // Events have no answer that could carry a refusal.
        if (!(thrown instanceof Refusal)) appendToLog(traffic(world).crashes, thrown);
      }
    }
  });
}

export function serveSockets(http: HttpServer, features: Feature[], currentWorld: () => World) {
  const io = new Server(http, {
    serveClient: false,
    // Asked at each new connection, so blocking leaves open sockets alone.
    allowRequest: (_request, decide) => decide(null, !traffic(currentWorld()).socketsBlocked),
  });
  const namespace = io.of('/socketQuelva');
  namespace.on('connection', (socket) => serveSocket(currentWorld(), features, socket));
  return {
    /** The server's own goodbye, after which a client does not come back unasked, or a link that just breaks. */
    drop(by: 'server' | 'network') {
      // Loops over a copy, because closing a socket removes it from the map.
      for (const socket of [...namespace.sockets.values()]) {
        if (by === 'server') socket.disconnect();
        else socket.conn.close();
      }
    },
    close: () => io.close(),
  };
}
