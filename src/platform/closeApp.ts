/*
 * Leaves the app through the exit call of React Native's BackHandler.
 */
import { BackHandler } from 'react-native';

export type CloseApp = () => void;

export const closeApp: CloseApp = () => BackHandler.exitApp();
