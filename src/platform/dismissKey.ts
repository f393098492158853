import { BackHandler } from 'react-native';

/** The handler tells whether it has used the press. Gives the function that stops listening. */
export type OnDismissKey = (handler: () => boolean) => () => void;

export const onDismissKey: OnDismissKey = (handler) => {
  const listener = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => listener.remove();
};
