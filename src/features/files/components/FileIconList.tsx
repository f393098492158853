import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { extensionesPrevisualizacion, extensionOf, getTypeFile, getURLFile } from '../FilesUtils';
import type { FileRecord } from '../records';

type Props = {
  file: Partial<Pick<FileRecord, 'idFichero' | 'extension' | 'nombre'>>;
  /** Shown in place of the server's preview, for a file that is not stored yet. Empty leaves the icon. */
  picture?: string;
  iconSize?: number;
  containerStyle?: StyleProp<ViewStyle>;
};

/** The square that stands for a file in a row: its preview picture, or the icon of its kind. */
export function FileIconList({ file, picture, iconSize = 35, containerStyle = styles.box }: Props) {
  const [failed, setFailed] = useState<string>();
  const extension = extensionOf(file);
  const hasPreview = !!file.idFichero && extensionesPrevisualizacion.includes(extension);
  const uri = picture ?? (hasPreview ? getURLFile({ file, preview: true }) : '');
  const { iconName, color } = getTypeFile(extension);
  return (
    <View aria-hidden style={containerStyle}>
      {uri && uri !== failed ? (
        <ImageQuelva
          source={{ uri }}
          resizeMode="cover"
          onError={() => setFailed(uri)}
          style={[styles.picture, { width: iconSize, height: iconSize }]}
        />
      ) : (
        <Icon name={iconName} light size={iconSize} color={color} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center' },
  picture: { borderRadius: 4, borderWidth: StyleSheet.hairlineWidth, borderColor: '#00000033' },
});
