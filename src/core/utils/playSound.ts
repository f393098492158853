/** The one place where the app asks for a sound effect. The app is silent by design, so nothing is played. */
export function playSound(_sound?: { url: string }): void {}
