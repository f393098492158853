import { type Feature, INVALID_TOKEN, method, openMethod } from '../../core/feature';
import { flag, int, ints, optional, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { sessionByToken } from '../../core/sessions';
import { personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { emblem } from '../../drawing/emblem';
import { fileByServerName, fileReply } from '../files/storedFiles';
import { allNets, groupMembers, isUnlocked, myGroup, myGroups, myNet, myNets, netMembers } from './access';
import { NET_TYPES } from './model';
import { groupRecord, netRecord, shortNetRecord } from './records';

export const nets: Feature = {
  seed: allNets,

  methods: {
    redes_getRedesDePersona: method(
      { simplificado: flag, paraElegirCalendario: flag, idTipoRed: optional(int) },
      (call, { simplificado, paraElegirCalendario, idTipoRed }) => {
        const type = idTipoRed ?? (paraElegirCalendario ? NET_TYPES.conversacion : undefined);
        return myNets(call)
          .filter((net) => !type || net.idTipoRed === type)
          .map((net) => (simplificado ? shortNetRecord : netRecord)(call, net));
      },
    ),

    redes_getRedesDeIdsRedes: method({ idsRedes: ints }, (call, { idsRedes }) =>
      myNets(call)
        .filter(({ idRed }) => idsRedes.includes(idRed))
        .map((net) => netRecord(call, net)),
    ),

    redes_testPasswordDeCifrado: method({ idRed: int, passwordDeCifrado: text }, (call, { idRed }) => ({
      res: isUnlocked(call, myNet(call, idRed)),
    })),

    grupos_getGruposDeRedYPersona: method({ idRed: int }, (call, { idRed }) =>
      myGroups(call, myNet(call, idRed)).map((group) => groupRecord(call, group)),
    ),

    grupos_getIntegrantesDeRedGrupo: method({ idRed: int, idGrupo: int }, (call, { idRed, idGrupo }) => {
      const { world } = call;
      const ids = idGrupo
        ? groupMembers(world, myGroup(call, idRed, idGrupo).group)
        : netMembers(world, myNet(call, idRed));
      return ids.map((id) => personRecord(call, personById(world, id)));
    }),

    // The address of a net's picture has room for the token alone.
    redes_getImagen: openMethod({ TOKEN: text }, ({ world, path: name }, { TOKEN }) => {
      if (!sessionByToken(world, TOKEN)) refuse(INVALID_TOKEN, { http: 401 });
      const number = name.match(/^red_(\d{1,3})\.png$/)?.[1];
      if (number) return new Reply('image/png', emblem(Number(number)), { 'cache-control': 'private, max-age=3600' });
      demand([...allNets(world).values()].some((net) => net.imagen === name || net.imagenPublica === name));
      return fileReply(fileByServerName(world, name));
    }),
  },
};
