/**
 * Tables of the codes for chats, messages and presence; `writting` alone is text, not a number.
 */
export const chatType = { interchange: 0, private: 1, group: 2, support: 3, diffusion: 4 } as const;

export const messageType = {
  text: 1,
  control: 2,
  file: 3,
  audio: 4,
  video: 5,
  textNote: 6,
  timer: 7,
  quiz: 8,
} as const;

export const userStatus = { disconnected: 0, connected: 1, inline: 2, inactive: 3, writting: 'Escribiendo' } as const;
