import type { Rows } from '../row';

export const chats: Rows = {};
