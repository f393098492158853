/*
 * Shows the items of a checklist in a modal, to be read and not ticked: the squares are plain
 * icons and the rows have no press handler. previewChecklist opens it as an overlay, whose dismiss
 * function closes it from the modal as well as from its header.
 */
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { List } from '@/components/ui/screen/List';
import { ListRow } from '@/components/ui/screen/ListRow';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { TaskChecklistItemRecord } from '../records';

type Items = readonly TaskChecklistItemRecord[];

export const previewChecklist = (items: Items) =>
  openOverlay(({ dismiss }) => <ChecklistPreview items={items} onClose={dismiss} />);

function ChecklistPreview({ items, onClose }: { items: Items; onClose: () => void }) {
  const title = t('MSG_que_contiene_el_checklist_PREGUNTA');
  // Added below the last row, so that it can be scrolled clear of the screen's bottom inset.
  const { bottom } = useInsets();
  return (
    <AppModal label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      <List
        data={items}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => (
          <ListRow title={item.texto ?? ''} left={<Icon name="square" size={23} color={AppColors.black} />} />
        )}
        contentContainerStyle={{ paddingBottom: bottom }}
      />
    </AppModal>
  );
}
