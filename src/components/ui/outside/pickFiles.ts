import { watchSession } from '@/core/sessionScope';
import { checkCameraPermission } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { type PickedDocument, pickDocuments } from '@/platform/documentPicker';
import { imagePicker, type PickedImageRecord, type PickOptions } from '@/platform/imagePicker';
import { menuIcon } from '../sheet/menuEntries';
import { chooseOption } from '../sheet/showActionSheet';
import { offerSettings } from './offerSettings';

export type PickFilesOptions = {
  multipleFiles?: boolean;
  /** Keeps videos out of the gallery. */
  pickOnlyPhotos?: boolean;
  includeBase64?: boolean;
  /** Reduces a photo taken with the camera. The gallery's come as they are stored. */
  cameraLimits?: Pick<PickOptions, 'maxSize' | 'quality'>;
};

type Sources = {
  /** The camera and the gallery; offered unless false. */
  hasPickerGallery?: boolean;
  hasPickerDocuments?: boolean;
  /** Offers the app's own clipboard of stored files, which takes over when it is chosen. */
  handleOpenCopyToQuelva?: () => void;
};

async function fromCamera({ cameraLimits, includeBase64 }: PickFilesOptions) {
  if ((await checkCameraPermission()) === 'granted') return imagePicker.takePhoto({ ...cameraLimits, includeBase64 });
  const buttons = { cancelText: t('MSG_cancelar'), cancelable: false };
  await offerSettings(t('MSG_error'), t('MSG_no_tiene_permiso_para_acceder_a_la_camara'), buttons);
  return [];
}

const fromGallery = ({ multipleFiles, pickOnlyPhotos, includeBase64 }: PickFilesOptions) =>
  imagePicker.pickFromLibrary({ multiple: multipleFiles, videos: !pickOnlyPhotos, includeBase64 });

/** Asks where the files come from and runs that picker. Gives none when the person backs out or the picker fails. */
export function pickFiles(options?: PickFilesOptions & { hasPickerDocuments?: false }): Promise<PickedImageRecord[]>;
export function pickFiles(options: PickFilesOptions & Sources): Promise<PickedDocument[]>;
export async function pickFiles(options: PickFilesOptions & Sources = {}): Promise<PickedDocument[]> {
  const { hasPickerGallery = true, hasPickerDocuments, handleOpenCopyToQuelva } = options;
  const sameSession = watchSession();
  const fromClipboard = async () => {
    handleOpenCopyToQuelva?.();
    return [];
  };
  const sources = [
    handleOpenCopyToQuelva && {
      id: 'copyToQuelva',
      name: t('MVL_usar_portapapeles_quelva'),
      icon: menuIcon('clipboard'),
      pick: fromClipboard,
    },
    hasPickerGallery && { id: 'camera', name: t('MVL_tomar_foto'), icon: menuIcon('camera'), pick: fromCamera },
    hasPickerGallery && {
      id: 'gallery',
      name: t('MVL_elegir_desde_la_galeria'),
      icon: menuIcon('images'),
      pick: fromGallery,
    },
    hasPickerDocuments && {
      id: 'documents',
      name: t('MVL_documentos'),
      icon: menuIcon('folder-open'),
      pick: () => pickDocuments({ multiple: true }),
    },
  ];
  const source = await chooseOption(sources.filter((offered) => !!offered));
  const files = await source?.pick(options).catch(() => []);
  return (sameSession() && files) || [];
}
