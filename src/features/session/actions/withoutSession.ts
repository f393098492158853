import { AppConfig } from '@/core/AppConfig';

/**
 * What a call carries in place of a session. The server takes it only together with an open request of the person,
 * which a write uses up.
 */
export const WITHOUT_SESSION = { header: { authorization: AppConfig.bearerAuthentication }, onlyOnce: true };
