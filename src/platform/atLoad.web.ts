// A test may steer a twin before the app first uses it.
import 'expo';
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
