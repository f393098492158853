import { AppConfig } from '@/core/AppConfig';

const LENGTH = AppConfig.isDevMode ? '8,15' : '12,32';
const FIXED_RULE = new RegExp(`^(?=.*\\d)(?=.*[a-z])(?=.*[A-Z])(?=.*[^a-zA-Z0-9])(?!.*\\s).{${LENGTH}}$`);

function ruleOf(regexp?: string): RegExp {
  try {
    return regexp ? new RegExp(regexp) : FIXED_RULE;
  } catch {
    return FIXED_RULE;
  }
}

/** The login screen trims what is typed, so such a password could never be used. */
export const hasOuterBlanks = (password: string) => password !== password.trim();

/** Tests a new password against the organisation's rule, or the fixed one when it has none that parses. */
export const isValidPassword = ({ regexp, password }: { regexp?: string; password: string }) =>
  !hasOuterBlanks(password) && ruleOf(regexp).test(password);
