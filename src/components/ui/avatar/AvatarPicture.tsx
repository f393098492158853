/*
 * Shows one avatar picture and, when it fails, asks for it again after a pause, until the retries
 * run out and the address is given up for all avatars.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { FastImageQuelva } from '../images/FastImageQuelva';
import { giveUpAvatar } from './avatarCanShow';

/**
 * These come after the first attempt, so an address is requested up to four times.
 */
const RETRIES = 3;
const RETRY_DELAY = 1000;

/** The attempts at one address: mount it anew for another. */
export function AvatarPicture({ uri }: { uri: string }) {
  const [retry, setRetry] = useState(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Keeps a waiting retry from firing after the unmount.
  useEffect(() => () => clearTimeout(timer.current), []);

  function recover() {
    // A second error during the wait restarts the pause instead of queuing another retry.
    clearTimeout(timer.current);
    if (retry < RETRIES) timer.current = setTimeout(() => setRetry(retry + 1), RETRY_DELAY);
    else giveUpAvatar(uri);
  }

  // A changed address gets past the image cache.
  const address = retry ? `${uri}${uri.includes('?') ? '&' : '?'}forceUpdate=${retry}` : uri;
  return (
    <FastImageQuelva
      source={{ uri: address }}
      resizeMode="cover"
      accessibilityLabel=""
      style={StyleSheet.absoluteFill}
      onError={recover}
    />
  );
}
