import { useEffect, useState } from 'react';
import { unsentStore } from '@/core/storage/unsent';

const stored = unsentStore<{ text: string }>('chatText');

/** What is typed in a chat. It waits on the phone, for that person alone, until it is sent or erased. */
export function useUnsentText(idPersona: number | undefined, idChat: string) {
  // A session's end may change the person before it has closed the screen.
  const [writer] = useState(idPersona ?? 0);
  const [text, setText] = useState(() => stored.get(writer, idChat)?.text ?? '');
  useEffect(() => {
    if (text) stored.set(writer, idChat, { text });
    else stored.remove(writer, idChat);
  }, [writer, idChat, text]);
  return [text, setText] as const;
}
