/*
 * Runs the app's own start-up before registering the gallery as root.
 */
import { registerRootComponent } from 'expo';
import { startUp } from '@/app/startUp';
import { Gallery } from './Gallery';

startUp();
registerRootComponent(Gallery);
