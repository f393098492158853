import { getCustomTabsSupportingBrowsersAsync, openBrowserAsync } from 'expo-web-browser';

/** Opens a web address in a browser named by its package: the general opener would hand our own links back to us. */
export async function openBrowser(url: string): Promise<void> {
  const { preferredBrowserPackage, defaultBrowserPackage, browserPackages } =
    await getCustomTabsSupportingBrowsersAsync();
  const browserPackage = preferredBrowserPackage ?? defaultBrowserPackage ?? browserPackages[0];
  if (!browserPackage) throw new Error('No browser is installed');
  await openBrowserAsync(url, { browserPackage });
}
