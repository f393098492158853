import { getApps } from '@react-native-firebase/app';

/**
 * Uses Firebase if the build has a Firebase project. Push, analytics and crash reports are extras: without the
 * project, or when they fail, the app goes on.
 */
export async function withFirebase<Result>(use: () => Result): Promise<Awaited<Result> | undefined> {
  try {
    return getApps().length > 0 ? await use() : undefined;
  } catch {
    return undefined;
  }
}
