// A test may steer a twin before the app first uses it.
import 'expo';
import { InteractionManager, UIManager } from 'react-native';
import './analytics';
import './appState';
import './backgroundUpload';
import './biometrics';
import './closeApp';
import './crashReporter';
import './imageCache';
import './linking';
import './network';
import './notices';
import './os';
import './permissions';
import './push';
import './receivedShares';

// Lists draw their further rows as tasks of this manager. Unless told how long those may take at a time, it leaves them
// to the browser's idle moments, and a slow or busy device has none for seconds.
InteractionManager.setDeadline(16);

// A covered screen is hidden, and everything in it measures 0. A list would take that for its rows' heights, and lose the
// place that is being read. So nothing is told of it until it is shown again, which is a change of size.
const { measure } = UIManager;
UIManager.measure = (node, tell) =>
  measure(node, (...box) => {
    if ((node as unknown as Element).getClientRects().length > 0) tell(...box);
  });
