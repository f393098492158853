/*
 * Opens addresses by handing them straight to the linking module.
 */
import { linking } from './linking';

export const openBrowser = (url: string) => linking.openURL(url);
