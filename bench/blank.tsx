import { registerRootComponent } from 'expo';
import { Text } from 'react-native';

// The least that an Expo app can be: the yardstick of the start-up ratios.
registerRootComponent(() => <Text testID="blank">Blank</Text>);
