/*
 * Shows the emoji selector below a button that hides and shows it, and lists the emojis it reports
 * through the tell and answers pair of useAnswers.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmojiSelector } from '@/components/editor/emoji/EmojiSelector';
import { Button } from '@/components/ui/controls/Button';
import { useAnswers } from '../Answers';
import { Specimen } from '../Specimen';

export default function Emoji() {
  const [visible, setVisible] = useState(true);
  // tell is handed straight to the selector, so whatever it passes on selection is recorded
  // unchanged.
  const { tell, answers } = useAnswers();
  return (
    <>
      <Specimen title="A long press offers the tones; the next opening starts with the most used" row>
        <Button title={visible ? 'Hide' : 'Show'} onPress={() => setVisible(!visible)} />
      </Specimen>
      <View style={styles.room}>{answers}</View>
      <EmojiSelector visible={visible} onEmojiSelected={tell} />
    </>
  );
}

const styles = StyleSheet.create({ room: { flex: 1 } });
