/*
 * Shows a pulsing cover while `launch` runs, and aborts the signal given to it when the view goes
 * away.
 */
import { useEffect } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import { launch } from '../actions/launch';
import { BrandCover } from '../components/BrandCover';

export function LaunchView() {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const splash = new AbortController();
    void dispatch(launch(splash.signal));
    return () => splash.abort();
  }, [dispatch]);
  return <BrandCover pulsing testID="splash" />;
}
