import { CameraView } from 'expo-camera';
import { StyleSheet } from 'react-native';

export type QrCameraProps = { onRead: (text: string) => void };

/** The back camera's picture, filling its parent. It needs the camera permission; without a camera it stays empty. */
export function QrCamera({ onRead }: QrCameraProps) {
  return (
    <CameraView
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onRead(data)}
      style={StyleSheet.absoluteFill}
    />
  );
}
