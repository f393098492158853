import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { type TextKey, t } from '@/i18n';
import type { WorkAreaMember } from '../records';

/** The menu of a member: to change their role, or to `remove` them in those words. */
export async function chooseMemberOption({ supervisor }: WorkAreaMember, remove: TextKey) {
  const chosen = await chooseOption([
    {
      id: 'role',
      name: t(supervisor ? 'MSG_deshacer_supervisor' : 'MSG_hacer_supervisor'),
      icon: menuIcon('user-ninja', { solid: true }),
    },
    { id: 'remove', name: t(remove), icon: menuIcon('user-xmark', { solid: true }) },
  ] as const);
  return chosen?.id;
}
