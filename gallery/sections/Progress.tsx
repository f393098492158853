/*
 * Shows the progress components side by side, some of them tied to one shared fraction. Cancelling
 * or discarding sets it to 0, retrying sets it to 1, and the button moves it forward, so one press
 * changes the linked bars and the linked ring together. The others have fixed values or none, and
 * stay as they are.
 */
import { useState } from 'react';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { NotSent } from '@/components/ui/progress/NotSent';
import { ProgressBar } from '@/components/ui/progress/ProgressBar';
import { ProgressRing } from '@/components/ui/progress/ProgressRing';
import { UploadingProgress } from '@/components/ui/progress/UploadingProgress';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

export default function Progress() {
  // A fraction of 1, not a percentage. Three presses of the button lead from 0.426 to 0.626, 0.826
  // and 1: Math.min holds back the last step, which would give 1.026.
  const [progress, setProgress] = useState(0.426);
  return (
    <>
      <Specimen title="Transfers">
        <UploadingProgress uploadProgress={progress} showPercentageProgress cancelUpload={() => setProgress(0)} />
        <UploadingProgress typeProcessFile="downloading" />
        <UploadingProgress typeProcessFile="encrypt" uploadProgress={1} />
        <UploadingProgress uploadProgressIndeterminate />
        <UploadingProgress uploadProgress={progress} width={240} />
        <NotSent text="Sin subir: plano.pdf" retry={() => setProgress(1)} discard={() => setProgress(0)} />
      </Specimen>
      <Specimen title="Three colours in turn" style={AppStyles.containerCentered}>
        <ProgressBar label="Sin fin" indeterminate />
      </Specimen>
      <Specimen title="Rings" row>
        <ProgressRing label="Nada" progress={0} />
        <ProgressRing label="En curso" progress={progress} />
        <ProgressRing label="Hecho" progress={1} thickness={6} color={AppColors.success} />
        <ProgressRing label="Ocupado">
          <Icon name="arrow-down" size={22} color={AppColors.highlight} />
        </ProgressRing>
        <Button type="outline" title="Avanzar" onPress={() => setProgress(Math.min(1, progress + 0.2))} />
      </Specimen>
    </>
  );
}
