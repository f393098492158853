/*
 * Lays out a picker in a modal: a header, a search box and below them the children, kept clear of
 * the bottom inset. It holds no state: the search text belongs to the caller, who gets every
 * change through onSearch.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useInsets } from '@/components/ui/screen/useInsets';

type Props = {
  title: string;
  onClose: () => void;
  searchText: string;
  onSearch: (text: string) => void;
  children: ReactNode;
};

export function PickerFrame({ title, onClose, searchText, onSearch, children }: Props) {
  const { bottom } = useInsets();
  return (
    <AppModal label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      <View style={{ flex: 1, marginBottom: bottom }}>
        <SearchQuelva searchText={searchText} handleSearch={onSearch} />
        {children}
      </View>
    </AppModal>
  );
}
