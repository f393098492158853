/*
 * Shows files side by side, one to a page, with a mark of the position and the menu of the file in
 * view. The page is remembered as an index together with a file id and is matched against the
 * present list on each render, so changes in the list do not move the reader to another file. The
 * file in view is read again on return to the screen, on reconnection and after its activity has
 * been read. With no file left, the screen goes back.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { ColumnsIndicator } from '@/components/ui/pager/ColumnsIndicator';
import { PageScroller } from '@/components/ui/pager/PageScroller';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { afterAction } from '@/core/store/afterAction';
import { useAppDispatch } from '@/core/store/hooks';
import { clamp } from '@/core/utils/numbers';
import { sameId } from '@/core/utils/sameId';
import type { ActivityRecord } from '@/features/activities/records';
import { useFilesActivities } from '@/features/activities/useFilesActivities';
import { useShownFiles } from '@/features/files/useShownFiles';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { rereadFile } from '../actions';
import { FileInfo } from '../details/FileInfo';
import { useFileMenu } from '../details/useFileMenu';

/**
 * Up to 8 files get the indicator; from 9 on, a text with page and total takes its place.
 */
const MOST_DOTS = 8;

export function CarouselFiles({ navigation, route: { params } }: ScreenProps<'carouselFiles'>) {
  const { files } = useShownFiles(useFilesActivities(params));
  const { width } = useWindowDimensions();
  // Given to both the scroller and the indicator, which ties the indicator to the movement of the
  // pages.
  const scrollOffset = useSharedValue(0);

  // The page follows its file; when that is gone, the one that has taken its place shows.
  const pageAt = (index: number) => ({ index, id: files[index]?.idFichero });
  const [page, setPage] = useState(() => pageAt(params.initialIndexFile ?? 0));
  const found = files.findIndex(({ idFichero }) => sameId(idFichero, page.id));
  // With C in view at index 2 of A, B, C, D: if A goes, C is found at 1 and stays in view. If C
  // goes, nothing is found and index 2 now holds D. Had D been in view at 3 and gone, the clamp to
  // 2 would show C.
  const index = found < 0 ? clamp(page.index, 0, files.length - 1) : found;
  const current = files[index];

  const { busy, openMenu } = useFileMenu(params.activity);
  const dispatch = useAppDispatch();
  // Does nothing when the list is empty, as there is no current file to read.
  const reread = () => current && dispatch(rereadFile(current));
  useOnReturn(reread);
  useOnReconnect(reread);
  // Of a deletion the server pushes no more than that the file's activity has changed, which is then read again. The
  // person's own may be pushed before it is answered, and must not be told as a file that is missing.
  const follow = useEffectEvent(({ activity }: { activity: ActivityRecord }) => {
    if (!busy && sameId(activity.idActividad, current?.idActividad)) void reread();
  });
  // Subscribes once, hence the empty dependencies: `follow` is an effect event and sees the latest
  // `busy` and `current` all the same. What `afterAction` returns becomes the cleanup of the
  // effect.
  useEffect(
    () => afterAction('ACTIVITIES_GET_ACTIVITY_SUCCESS', (read: Parameters<typeof follow>[0]) => follow(read)),
    [],
  );

  // The menu stays shut while an action is under way, so a second one cannot be started on the
  // same file.
  useHeader({ openMenu: () => current && !busy && void openMenu(current) });

  // Waits for the focus: if the list empties while another screen is in front, this one goes back
  // only when the person returns to it.
  const isOver = useIsFocused() && !current;
  useEffect(() => {
    if (isOver) navigation.goBack();
  }, [isOver, navigation]);

  return (
    <View style={[AppStyles.container, files.length > 1 && styles.several]}>
      <PageScroller page={index} width={width} scrollOffset={scrollOffset} onEnd={(next) => setPage(pageAt(next))}>
        {files.map((file) => (
          <FileInfo key={file.idFichero} file={file} />
        ))}
      </PageScroller>
      {files.length > MOST_DOTS ? (
        <Text style={styles.position}>{t('MVL_pagina_n_de_m', { page: index + 1, pages: files.length })}</Text>
      ) : (
        files.length > 1 && (
          <ColumnsIndicator
            columns={files.map(({ idFichero }) => ({ id: idFichero }))}
            scrollOffset={scrollOffset}
            windowWidth={width}
            onSelect={(next) => setPage(pageAt(next))}
          />
        )
      )}
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  several: { backgroundColor: AppColors.lightGray2 },
  position: { padding: 12, fontSize: 14, textAlign: 'center', color: AppColors.textSecondary },
});
