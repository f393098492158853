/*
 * Shows who will be able to see a publication, as a sideways list of pictures with names. The
 * answer's users come first, and the group's own identity is added at the end when the answer asks
 * for it. Audience builds that list on each render and Member draws one entry.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { List } from '@/components/ui/screen/List';
import { LoadingMore } from '@/components/ui/screen/LoadingMore';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { AppColors } from '@/components/ui/theme';
import { bestUserName } from '@/core/utils/UserUtils';
import type { AudienceMemberRecord } from '@/features/activities/records';
import type { GroupRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import { pictureOf } from '../cards/UserInfo';

/** In place of a person's id: the group's identity itself. */
const THE_IDENTITY = -1;

type Props = {
  /**
   * Undefined until there is an answer; the list is then empty.
   */
  answer?: { users: AudienceMemberRecord[]; mostrarIdentidad: boolean };
  group?: GroupRecord;
  /**
   * While this is true the text for an empty audience is held back, but members already at hand
   * stay visible under the loading sign.
   */
  loading: boolean;
};

export function Audience({ answer, group, loading }: Props) {
  const identidad = answer?.mostrarIdentidad ? group?.identidadesGrupo?.[0] : undefined;
  // A copy, because the identity is pushed onto it below. Pushing onto answer.users would change
  // the caller's array and add the identity once more with every render.
  const members: AudienceMemberRecord[] = [...(answer?.users ?? [])];
  if (identidad && identidad.idIdentidad > 0) {
    // Shaped like a person so that the list and Member can treat it alike. Its id of -1 also
    // serves as the list key, so it must not equal a real idPersona.
    members.push({ idPersona: THE_IDENTITY, nombreCompleto: identidad.nombre, tieneIdentidad: true, identidad });
  }
  return (
    <View style={styles.block}>
      <Text role="heading" style={styles.title}>
        {t('MSG_quien_podra_verlo')}
      </Text>
      {loading && <LoadingMore />}
      {!loading && members.length === 0 && <Text style={styles.nobody}>{t('MSG_no_hay_datos_que_mostrar')}</Text>}
      {members.length > 0 && (
        <List
          horizontal
          data={members}
          keyExtractor={({ idPersona }) => String(idPersona)}
          contentContainerStyle={styles.list}
          renderItem={({ item }) => <Member member={item} />}
        />
      )}
    </View>
  );
}

function Member({ member }: { member: AudienceMemberRecord }) {
  // Tells the identity's own entry from a person who has an identity. Both get an IdentityIcon,
  // but the identity's entry passes userHasIdentity as false and its name goes without the "@".
  const isPerson = member.idPersona !== THE_IDENTITY;
  return (
    <View style={styles.member}>
      {member.tieneIdentidad ? (
        <IdentityIcon
          size={34}
          userHasIdentity={isPerson}
          urlImage={pictureOf(member)}
          urlImageIdentity={member.identidad?.imagen}
        />
      ) : (
        <PersonAvatar person={member} size={34} statusSize={6} />
      )}
      <Text numberOfLines={1} style={styles.name}>{`${isPerson ? '@' : ''}${bestUserName(member)}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 10, paddingVertical: 16 },
  title: { paddingHorizontal: 10, fontSize: 15, fontWeight: '500', color: AppColors.secondary },
  nobody: { paddingHorizontal: 10, fontSize: 14, color: AppColors.error },
  list: { paddingBottom: 8 },
  member: { alignItems: 'center', justifyContent: 'space-between', width: 92, height: 62, paddingHorizontal: 3 },
  name: { maxWidth: '100%', fontSize: 12, color: AppColors.textPrimary },
});
