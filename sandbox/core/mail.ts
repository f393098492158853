import { defineState, type World } from './world';

export type Mail = { to: string; subject: string; text: string; link?: string; code?: string; sentAt: number };

/** Every e-mail that the platform has sent, oldest first. None leaves the machine. */
export const sentMail = defineState((): Mail[] => []);

export function sendMail(world: World, mail: Omit<Mail, 'sentAt'>, sentAt = world.clock.now()) {
  sentMail(world).push({ ...mail, sentAt });
}
