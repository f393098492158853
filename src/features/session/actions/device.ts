import { getDeviceToken, getUserLogged, setDeviceToken } from '@/core/LocalStore';
import { getDeviceModelInfo } from '@/core/utils/deviceInfo';
import { os } from '@/platform/os';
import { callServer, DONE, type ServerAction } from '@/service/callServer';
import { deviceSlice } from '../deviceSlice';

const { actions } = deviceSlice;

/** Asks for push messages to this phone, unless the server has this token already. */
export const registerDevice =
  (deviceToken: string): ServerAction =>
  async (dispatch) => {
    const deviceInfo = getDeviceModelInfo();
    const outcome =
      getDeviceToken() === deviceToken
        ? DONE
        : await dispatch(callServer(`${os}_registerDevice`, { deviceToken, deviceInfo }));
    if (!outcome.ok) return outcome;
    setDeviceToken(deviceToken);
    dispatch(actions.DEVICE_REGISTER());
    return outcome;
  };

/** Stops the push messages to this phone. */
export const deleteDevice = () =>
  callServer(
    `${os}_deleteDevice`,
    { ...getUserLogged(), deviceToken: getDeviceToken() },
    { store: actions.DEVICE_DELETE },
  );
