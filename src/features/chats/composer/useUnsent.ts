import { type SetStateAction, useCallback, useEffect, useState } from 'react';
import { unsentStore } from '@/core/storage/unsent';

/** `replyTo` is the id of the message that the text answers. */
type Unsent = { text?: string; replyTo?: string };

const stored = unsentStore<Unsent>('chatText');

/** A link or a notice can open a chat over itself. The lower screen must not offer again what the upper one sent. */
const open = new Set<{ idChat: string; field: keyof Unsent; set: (change: SetStateAction<string>) => void }>();

/** A part of what is being written in a chat. It waits on the phone, for that person alone, until it is sent or erased. */
export function useUnsent(field: keyof Unsent, idPersona: number | undefined, idChat: string) {
  // A session's end may change the person before it has closed the screen.
  const [writer] = useState(idPersona ?? 0);
  const [value, set] = useState(() => stored.get(writer, idChat)?.[field] ?? '');
  useEffect(() => {
    const composer = { idChat, field, set };
    open.add(composer);
    return () => void open.delete(composer);
  }, [idChat, field]);
  useEffect(() => {
    const unsent = { ...stored.get(writer, idChat), [field]: value };
    if (unsent.text || unsent.replyTo) stored.set(writer, idChat, unsent);
    else stored.remove(writer, idChat);
  }, [writer, idChat, field, value]);
  const change = useCallback(
    (next: SetStateAction<string>) => {
      for (const composer of open) if (composer.idChat === idChat && composer.field === field) composer.set(next);
    },
    [idChat, field],
  );
  return [value, change] as const;
}
