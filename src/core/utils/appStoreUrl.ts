/*
 * Picks the store page for the platform; only Apple's address takes a language, and only Spanish.
 */
import { AppConfig } from '@/core/AppConfig';
import { i18n } from '@/i18n';
import { isIOS } from '@/platform/os';

export function getAppStoreUrl(): string {
  if (!isIOS) return AppConfig.urlAndroidStore;
  return AppConfig.urlAppleStore + (i18n.locale === 'es' ? '?l=es' : '');
}
