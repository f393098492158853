import { Image, StyleSheet } from 'react-native';
import { BackgroundLinearGradient } from '@/components/ui/screen/BackgroundLinearGradient';
import { quelva_blanco } from '@/images/images';
import { Pulse } from '@/platform/Pulse';

/** The white logo on the brand's gradient: all there is to see until the person is let in. */
export function BrandCover({ pulsing = false, testID }: { pulsing?: boolean; testID?: string }) {
  return (
    <BackgroundLinearGradient>
      <Pulse active={pulsing}>
        <Image testID={testID} aria-label="Quelva" source={quelva_blanco} resizeMode="contain" style={styles.logo} />
      </Pulse>
    </BackgroundLinearGradient>
  );
}

const styles = StyleSheet.create({ logo: { width: 80, height: 114 } });
