// What must run in every process, although nothing of it is used yet.
import 'expo';
// The system starts the app without a screen for a press on a notice's action.
import './noticeEvents';
