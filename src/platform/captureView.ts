import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/** What a view shows, as a PNG in base64. The view must not be `collapsable`. */
export const captureView = (view: RefObject<View | null>) => captureRef(view, { format: 'png', result: 'base64' });
