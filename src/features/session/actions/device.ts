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
    const registered = actions.DEVICE_REGISTER({ deviceToken });
    if (getDeviceToken() === deviceToken) {
      dispatch(registered);
      return DONE;
    }
    return dispatch(
      callServer(
        `${os}_registerDevice`,
        { deviceToken, deviceInfo: getDeviceModelInfo() },
        { store: () => [() => setDeviceToken(deviceToken), registered] },
      ),
    );
  };

/** Stops the push messages to this phone. */
export const deleteDevice = (): ServerAction => (dispatch, getState) =>
  dispatch(
    callServer(
      `${os}_deleteDevice`,
      { ...getUserLogged(), deviceToken: getDeviceToken() ?? getState().device.deviceToken ?? undefined },
      { store: () => actions.DEVICE_DELETE() },
    ),
  );
