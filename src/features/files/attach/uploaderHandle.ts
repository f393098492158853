import { pickFiles } from '@/components/ui/outside/pickFiles';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { mimeTypeOf } from '@/service/uploads/mimeTypes';
import type { UploadDestination } from '../actions/uploads';
import { canCreateFolder, type FilesGroup, getFilename, type TypeFile, typeFiles } from '../FilesUtils';
import type { AttachedFile, FileRecord, FolderRecord, PickedFile } from '../records';
import { chooseCopiedFiles } from './CopyToQuelvaFiles';
import { chooseFolder } from './FolderSelector';
import { previewBeforeSending } from './ImagePreviewModal';
import type { Source, UploadQueue } from './uploadQueue';

type InEnvironment = { entorno?: { idEntorno?: number } | null };

export type UploaderOptions = {
  typeFile: TypeFile;
  selectedNet?: (InEnvironment & { idRed?: number }) | null;
  selectedGroup?: FilesGroup | null;
  /** Its environment and net take the place of the selected net's. */
  activity?: (InEnvironment & { red?: { idRed?: number } }) | null;
  currentChat?: InEnvironment | null;
  /** The group wants every file in a folder. */
  isRequiredFolder?: boolean;
  uploadOnlyImages?: boolean;
  uploadOnlyDocuments?: boolean;
  /** Offers the app's clipboard of stored files. */
  canCopyQuelvaFiles?: boolean;
  /** The MIME types that are accepted; any when empty. */
  availablesTypes?: readonly string[];
  /** Told the picked picture. With it the gallery allows only one. */
  setSelectedImage?: (picture: { uri: string }) => void;
  /** Picked files are shown, with the chat's name, before they are sent. */
  showPreview?: boolean;
  chatData?: { chatName?: string } | null;
};

const NONE = -1;

function destinationOf(options: UploaderOptions): UploadDestination {
  const { typeFile, selectedNet, selectedGroup, activity, currentChat, isRequiredFolder } = options;
  const isChat = typeFile === typeFiles.chat;
  const place = activity ?? (isChat ? currentChat : selectedNet);
  const idEntornoDestino = place?.entorno?.idEntorno;
  if (isChat) return { tipoFichero: typeFile, idEntornoDestino };
  const idRed = activity?.red?.idRed ?? selectedNet?.idRed ?? NONE;
  return {
    tipoFichero: typeFile,
    idEntornoDestino,
    idRed,
    idGrupo: (!isRequiredFolder && selectedGroup?.idGrupo) || NONE,
  };
}

/** Systems often know no type for a rare extension, so the name may vouch for a file too. */
const isAccepted = (file: PickedFile, types?: readonly string[]) =>
  !types?.length || types.includes(file.type ?? '') || types.includes(mimeTypeOf(getFilename(file)));

async function withSize(file: PickedFile): Promise<PickedFile> {
  const found = await files.check(file.uri).catch(() => null);
  return { ...file, fileSize: found?.size ?? file.fileSize };
}

/** What a composer can ask of its uploader. Whatever sends gives true once all has arrived, and else false. */
export function createUploaderHandle(queue: UploadQueue, options: () => UploaderOptions) {
  let folder: FolderRecord | undefined;

  const target = () => ({ ...destinationOf(options()), folder: options().isRequiredFolder ? folder : undefined });
  const send = (sources: readonly Source[], keeps = true) => queue.add(sources, target(), { keeps });

  /** False when the group wants a folder and the person chose none. */
  async function settleFolder() {
    const { isRequiredFolder, selectedNet, selectedGroup, activity } = options();
    const idRed = selectedNet?.idRed ?? activity?.red?.idRed;
    if (!isRequiredFolder || !idRed || !selectedGroup) return true;
    folder = await chooseFolder({
      idRed,
      idGrupo: selectedGroup.idGrupo,
      canCreateFolders: canCreateFolder(selectedGroup),
      textInfo: t('MSG_debe_seleccionar_una_carpeta_donde_se_almacenaran_los_ficheros'),
    });
    return !!folder;
  }

  const lacksFolder = () => queue.getState().unsent.some((file) => file.target.lacksFolder);

  /** What could not be sent gets another try. What waits for a folder asks for it first. */
  const retry = async () => (!lacksFolder() || (await settleFolder())) && queue.retry(target());

  const preview = (sources: readonly Source[]) => previewBeforeSending(sources, options().chatData?.chatName);

  async function sendPicked(picked: readonly PickedFile[], keeps?: boolean) {
    const { availablesTypes, setSelectedImage, showPreview } = options();
    if (!picked[0]) return true;
    if (!picked.every((file) => isAccepted(file, availablesTypes))) {
      void showAlert(t('MSG_tipo_de_archivo_no_valido'));
      return false;
    }
    setSelectedImage?.({ uri: picked[0].uri });
    return (!showPreview || (await preview(picked))) && send(picked, keeps);
  }

  async function sendShared(sources: readonly Source[], showPreview?: boolean) {
    if (!sources.length) return true;
    if (showPreview) return (await preview(sources)) && send(sources);
    if (await settleFolder()) return send(sources);
    queue.hold(sources, { ...target(), lacksFolder: true });
    return false;
  }

  return {
    getUploadedFiles: () => queue.getState().files,
    /** For a restored draft, or the stored files of what is being edited. An empty list is ignored. */
    setUploadedFiles(given?: readonly AttachedFile[] | null) {
      if (given?.length) queue.setFiles([...given]);
    },
    resetFiles: () => queue.setFiles([]),

    /** Asks where the files come from, and first for the folder where the group wants one. */
    async openSelectTypeFile() {
      if (!(await settleFolder())) return;
      if (lacksFolder()) return void queue.retry(target());
      const { uploadOnlyImages, uploadOnlyDocuments, canCopyQuelvaFiles, setSelectedImage } = options();
      const picked = await pickFiles({
        hasPickerGallery: uploadOnlyImages || !uploadOnlyDocuments,
        hasPickerDocuments: !uploadOnlyImages,
        pickOnlyPhotos: uploadOnlyImages,
        multipleFiles: !setSelectedImage,
        handleOpenCopyToQuelva: canCopyQuelvaFiles
          ? () => void chooseCopiedFiles().then((chosen) => send(chosen))
          : undefined,
      });
      await sendPicked(picked);
    },

    /** One file, at once: no check of its type and no preview. After a failure the caller still holds it. */
    uploadFile: (file: PickedFile) => send([file], false),
    /** As if they had been picked, but after a failure the caller still holds them. */
    uploadFiles: ({ files: picked }: { files: readonly PickedFile[] }) => sendPicked(picked, false),
    /** Before what is written goes out: true once every file has arrived. What had failed gets another try. */
    async finish() {
      await queue.settled();
      return retry();
    },
    retry,
    /** Files that another app has shared. */
    uploadShareFile: async ({
      shareFiles,
      showPreview,
    }: {
      shareFiles: readonly PickedFile[];
      showPreview?: boolean;
    }) => sendShared(await Promise.all(shareFiles.map(withSize)), showPreview),
    /** A stored file, which the server copies. */
    copyFile: (file: FileRecord, { showPreview }: { showPreview?: boolean } = {}) => sendShared([file], showPreview),
  };
}

export type FilesUploaderHandle = ReturnType<typeof createUploaderHandle>;
