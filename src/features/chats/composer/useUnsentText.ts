import { type SetStateAction, useCallback, useEffect, useState } from 'react';
import { unsentStore } from '@/core/storage/unsent';

const stored = unsentStore<{ text: string }>('chatText');

/** A link or a notice can open a chat over itself. The lower screen must not offer again what the upper one sent. */
const open = new Set<{ idChat: string; setText: (change: SetStateAction<string>) => void }>();

/** What is typed in a chat. It waits on the phone, for that person alone, until it is sent or erased. */
export function useUnsentText(idPersona: number | undefined, idChat: string) {
  // A session's end may change the person before it has closed the screen.
  const [writer] = useState(idPersona ?? 0);
  const [text, setText] = useState(() => stored.get(writer, idChat)?.text ?? '');
  useEffect(() => {
    const composer = { idChat, setText };
    open.add(composer);
    return () => void open.delete(composer);
  }, [idChat]);
  useEffect(() => {
    if (text) stored.set(writer, idChat, { text });
    else stored.remove(writer, idChat);
  }, [writer, idChat, text]);
  const change = useCallback(
    (next: SetStateAction<string>) => {
      for (const composer of open) if (composer.idChat === idChat) composer.setText(next);
    },
    [idChat],
  );
  return [text, change] as const;
}
