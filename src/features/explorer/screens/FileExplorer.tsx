/*
 * Shows the top level of the explorer as a fixed list of folder rows, each of which opens the
 * screen for one kind of place.
 */
import { ScrollView, View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { FolderRow } from '@/features/files/components/explorerRows';
import { type TextKey, t } from '@/i18n';

/**
 * Holds text keys and not translated texts, so `t` runs at each render and not once at loading.
 * The key also serves as the React key of its row and must therefore stay unique.
 */
const ENTRIES: [TextKey, open: () => void][] = [
  ['MSG_actividades', () => push('files', { filesTo: 'activities' })],
  ['MSG_chats', () => push('chatFiles')],
  ['MSG_mensajes', () => push('messagesUsers')],
  ['MSG_redes', () => push('nets', { fileExplorer: true })],
  ['MSG_usuarios', () => push('organization', { fileExplorer: true })],
];

export function FileExplorer() {
  return (
    <View style={AppStyles.container}>
      <Breadcrumb routes={[' ']} />
      <ScrollView>
        {ENTRIES.map(([name, open]) => (
          <FolderRow key={name} name={t(name)} onPress={open} />
        ))}
        <ListFinalMark />
      </ScrollView>
    </View>
  );
}
