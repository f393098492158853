/*
 * Draws one row of the sheet for choosing whom to act as. The option's id decides between an
 * identity, shown from the option's own name and image, and the signed-in person, shown from the
 * store. Either way the tap answers with the option itself.
 */
import { Text } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { getUserFromStore } from '@/core/store/selectors';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { PersonPicture } from '../avatar/PersonPicture';
import { IdentityIcon } from './IdentityIcon';
import { optionStyles } from './optionStyles';
import type { SheetOption } from './SheetOption';

/** An identity of the signed-in person, or that person as themselves. */
export function ItemIdentity({ data, action }: { data: SheetOption; action: (chosen: SheetOption) => void }) {
  const user = getUserFromStore();
  // A missing, null or zero id stands for the person themselves, in which case the option's name
  // and image are not used.
  const isIdentity = (data.idIdentidad ?? 0) > 0;
  const label = isIdentity ? `${t('MSG_identidad')}: ${data.nombre ?? ''}` : bestUserName(user);
  return (
    <Touchable label={label} onPress={() => action(data)} style={optionStyles.row}>
      {isIdentity ? (
        <IdentityIcon size={35} urlImageIdentity={data.imagen} />
      ) : (
        <PersonPicture size={35} person={user} />
      )}
      <Text style={optionStyles.label} numberOfLines={2}>
        {label}
      </Text>
    </Touchable>
  );
}
