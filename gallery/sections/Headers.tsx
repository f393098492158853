/*
 * Lays out the header icons, a title bar and several modal headers side by side, without state.
 * Handlers, where given, are one shared empty function, so the pieces can be pressed without
 * changing anything in this component. The same long title is used in a bar and in a modal header,
 * where it has to share the width with buttons.
 */
import { StyleSheet, View } from 'react-native';
import { CloseIcon } from '@/components/ui/headers/CloseIcon';
import { ContextualMenuIcon } from '@/components/ui/headers/ContextualMenuIcon';
import { EditIcon } from '@/components/ui/headers/EditIcon';
import { FileExplorerRootIcon } from '@/components/ui/headers/FileExplorerRootIcon';
import { GoBackIcon } from '@/components/ui/headers/GoBackIcon';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { InfoIcon } from '@/components/ui/headers/InfoIcon';
import { MenuDockerIcon } from '@/components/ui/headers/MenuDockerIcon';
import { SaveIcon } from '@/components/ui/headers/SaveIcon';
import { SidebarIcon } from '@/components/ui/headers/SidebarIcon';
import { TextIcon } from '@/components/ui/headers/TextIcon';
import { TitleHeaderCustom } from '@/components/ui/headers/TitleHeaderCustom';
import { AppColors } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

const LONG = 'Seguimiento trimestral de la implantación en las delegaciones del norte';
/**
 * Defined outside the component, so it keeps the same identity across renders.
 */
const nothing = () => {};

/**
 * Several icons appear with no props at all, so a prop made required in one of them stops this
 * from compiling. The two sidebar icons differ only in hasNotificacion, and the modal headers in
 * which buttons, colours and border they are given.
 */
export default function Headers() {
  return (
    <>
      <Specimen title="Buttons" row>
        <GoBackIcon onPress={nothing} needConfirm={{ message: '¿Salir sin guardar?' }} />
        <MenuDockerIcon />
        <CloseIcon />
        <EditIcon />
        <SaveIcon />
        <FileExplorerRootIcon />
        <ContextualMenuIcon />
        <InfoIcon />
        <SidebarIcon onPress={nothing} />
        <SidebarIcon onPress={nothing} hasNotificacion />
        <TextIcon name="Aceptar" />
      </Specimen>
      <Specimen title="A long title between two buttons" style={styles.bar}>
        <MenuDockerIcon />
        <View style={styles.title}>
          <TitleHeaderCustom title={LONG} goToTop={nothing} />
        </View>
        <SidebarIcon onPress={nothing} />
      </Specimen>
      <Specimen title="Modal headers" style={styles.stack}>
        <HeaderModal title="Elegir personas" onCloseModal={nothing} />
        <HeaderModal title={LONG} onGoBack={nothing} onCloseModal={nothing} />
        <HeaderModal title="Editor de texto" customRightBtn={<TextIcon name="Aceptar" />} />
        <HeaderModal
          title="Desconexión digital"
          onCloseModal={nothing}
          backgroundColor={AppColors.initialStateDigitalDisconnection}
          textColor={AppColors.white}
          showHeaderBorderBottom={false}
        />
      </Specimen>
    </>
  );
}

/**
 * In the bar, flex: 1 gives the title the width that the two icons leave; without it, the title
 * would be sized by its own text.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 7, paddingHorizontal: 4 },
  title: { flex: 1 },
  stack: { gap: 12 },
});
