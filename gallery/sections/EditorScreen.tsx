/*
 * Runs the text editor as a screen of a native stack, opened from a small calling screen. The
 * caller passes its settings and a callback as route params, and the callback reads the edited
 * record through getEditorData. That record is printed and also serves as the starting text of the
 * next opening.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useState } from 'react';
import { Text } from 'react-native';
import { getEditorData } from '@/components/editor/editorData';
import { TextEditor } from '@/components/editor/screens/TextEditor';
import { Button } from '@/components/ui/controls/Button';
import { TextIcon } from '@/components/ui/headers/TextIcon';
import type { RouteParams, ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { candidates, describeResult } from '../editorSamples';
import { Specimen } from '../Specimen';

const Stack = createNativeStackNavigator<RouteParams>();

/**
 * The stack keeps this screen mounted beneath the editor, so its state is still there when onClose
 * updates it.
 */
function Caller({ navigation }: ScreenProps<'home'>) {
  // getEditorData is passed uncalled, so React runs it once, for the first render.
  const [result, setResult] = useState(getEditorData);
  const open = () =>
    navigation.push('textEditor', {
      initHTML: result.text,
      placeholder: t('MSG_escribe_aqui_tresPuntos'),
      canMention: true,
      canAddImages: true,
      usersCanBeMentioned: candidates,
      onClose: () => setResult(getEditorData()),
    });
  return (
    <Specimen title="The editor as a screen" style={{ gap: 12, paddingHorizontal: 12 }}>
      <Button title="Open" onPress={open} />
      <Text testID="result" numberOfLines={8}>
        {describeResult(result)}
      </Text>
    </Specimen>
  );
}

export default function EditorScreen() {
  return (
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="home" component={Caller} options={{ headerShown: false }} />
        <Stack.Screen
          name="textEditor"
          component={TextEditor}
          options={({ navigation }) => ({
            title: t('MSG_editor_de_texto'),
            // Accepting does no more than go back; the caller's result changes only when the
            // onClose param is called.
            headerRight: () => <TextIcon name={t('MSG_aceptar')} onPress={navigation.goBack} />,
          })}
        />
      </Stack.Navigator>
    </NavigationContainer>
  );
}
