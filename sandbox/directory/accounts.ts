/** Every demo account has this password. It guards nothing but invented people on this machine. */
export const DEMO_PASSWORD = 'Quelva.demo.2026';

const account = (idPersona: number, email: string, about: string) => ({ idPersona, email, about });

/** The demo persons that have a part to play. */
export const accounts = {
  manager: account(1, 'marta@almendral.example', 'manager, with two linked accounts'),
  regular: account(2, 'diego@almendral.example', 'regular member'),
  readOnly: account(3, 'lucia@almendral.example', 'read-only member'),
  secondFactor: account(4, 'andres@almendral.example', 'asks for a second factor (it arrives in the mailbox)'),
  newcomer: account(5, 'nuevo@almendral.example', 'newcomer: privacy policy and personal data are pending'),
  developer: account(6, 'irene@almendral.example', 'developer, with the request log'),
  guest: account(7, 'tomas@taller-rivas.example', 'guest'),
  blocked: account(8, 'hector@almendral.example', 'blocked: cannot sign in'),
  deregistered: account(9, 'pilar@almendral.example', 'deregistered: may not use the app'),
  invited: account(10, 'invitada@almendral.example', 'has no names and no password yet: see the mailbox'),
  linked: account(101, 'marta@marea.example', "the manager's account in the second organisation"),
  refusing: account(102, 'tesoreria@marea.example', 'linked to the manager, but refuses the switch'),
};

export type Account = keyof typeof accounts;

/** An account by its name, or any person by id. */
export type Who = Account | number;

export const whoIs = (who: Who) => (typeof who === 'number' ? who : accounts[who].idPersona);
