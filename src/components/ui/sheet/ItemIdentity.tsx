import { Text } from 'react-native';
import { getUserFromStore } from '@/app/store/selectors';
import { normalizeQuelvaUrlImage } from '@/app/utils/imageUrl';
import { bestUserName } from '@/app/utils/UserUtils';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { Touchable } from '@/components/ui/Touchable';
import { t } from '@/i18n';
import { IdentityIcon } from './IdentityIcon';
import { optionStyles } from './optionStyles';
import type { SheetOption } from './SheetOption';

/** An identity of the signed-in person, or that person as themselves. */
export function ItemIdentity({ data, action }: { data: SheetOption; action: (chosen: SheetOption) => void }) {
  const user = getUserFromStore();
  const isIdentity = (data.idIdentidad ?? 0) > 0;
  const label = isIdentity ? `${t('MSG_identidad')}: ${data.nombre ?? ''}` : bestUserName(user);
  return (
    <Touchable label={label} onPress={() => action(data)} style={optionStyles.row}>
      {isIdentity ? (
        <IdentityIcon size={35} urlImageIdentity={data.imagen} />
      ) : (
        <UserQuelvaAvatar size={35} source={{ uri: normalizeQuelvaUrlImage(user?.urlImagen ?? '') }} />
      )}
      <Text style={optionStyles.label} numberOfLines={2}>
        {label}
      </Text>
    </Touchable>
  );
}
