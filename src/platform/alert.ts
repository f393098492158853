import { Alert } from 'react-native';
import { appState } from './appState';
import { isIOS } from './os';

export type SystemAlertRequest = {
  title: string;
  message?: string;
  buttons: string[];
  cancelable: boolean;
  /** Awaited before each showing: the system's alert lies above everything that the app draws. */
  whenAllowed: () => Promise<void>;
};

/** Shows the system's own alert and tells the pressed button; gives nothing when the system cannot show it. */
export type SystemAlert = (request: SystemAlertRequest) => Promise<number | undefined> | undefined;

const MOST_BUTTONS = 3;

/**
 * Android loses, without a word, an alert that is raised while the app is not in front. So one that is still
 * unanswered is shown anew at each return; if it was there all along, the new one takes its place.
 */
function showUntilAnswered({ title, message, buttons, cancelable, whenAllowed }: SystemAlertRequest) {
  return new Promise<number | undefined>((resolve) => {
    let showings = 0;
    const answer = (index?: number) => {
      stopWatching();
      resolve(index);
    };
    const show = async () => {
      await whenAllowed();
      const showing = ++showings;
      Alert.alert(
        title,
        message,
        buttons.map((text, index) => ({ text, onPress: () => answer(index) })),
        { cancelable, onDismiss: () => showing === showings && answer() },
      );
    };
    const stopWatching = appState.subscribe((state) => state === 'active' && !isIOS && void show());
    void show();
  });
}

// Android drops an open alert when the next one is shown, so they take turns.
let turn: Promise<unknown> = Promise.resolve();

export const systemAlert: SystemAlert = (request) => {
  if (request.buttons.length > MOST_BUTTONS) return undefined;
  const answer = turn.then(() => showUntilAnswered(request));
  turn = answer;
  return answer;
};
