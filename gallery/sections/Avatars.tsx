/*
 * Shows avatars, pictures and logos side by side in the states a caller can ask for: size, lock,
 * mood, ring and personal status. The samples share one inline portrait, so their differences come
 * from the props and not from the picture. The one piece of state is the lock that a press
 * switches on and off.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { AppColors } from '@/components/ui/theme';
import { getUserPersonalStatus, personalStatus } from '@/core/utils/UserUtils';
import { logoQuelva, quelva_azul, quelva_blanco } from '@/images/images';
import { Specimen } from '../Specimen';

/**
 * Wider than it is high, 120 by 90, so that fitting and covering a square give visibly different
 * results.
 */
const portrait = `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="90" viewBox="0 0 120 90">
  <path fill="#cfe8f7" d="M0 0h120v90H0z"/><circle cx="60" cy="36" r="21" fill="#5b3a29"/>
  <circle cx="60" cy="98" r="34" fill="#e8387c"/><circle cx="60" cy="42" r="17" fill="#f2c29b"/></svg>`;
/**
 * Encoded as a data URI, so the portrait needs no network or asset file.
 */
const source = { uri: `data:image/svg+xml;base64,${btoa(portrait)}` };
/**
 * Goes through the app's own lookup instead of the `personalStatus` list, since a forced
 * disconnection is worked out from the person's current and previous state together.
 */
const forced = getUserPersonalStatus({ estado: { idEstadoPersona: 5, idEstadoPrevio: 5 } });

export default function Avatars() {
  // Starts locked, so the last avatar of its row first shows the lock; a press uncovers the
  // portrait and another covers it again.
  const [locked, setLocked] = useState(true);
  return (
    <>
      <Specimen title="Sizes" row>
        {[30, 40, 50].map((size) => (
          <UserQuelvaAvatar key={size} size={size} source={source} />
        ))}
        <UserQuelvaAvatar
          size={100}
          source={source}
          currentUserStatus={personalStatus[2]}
          personalUserStatusIconSize={20}
        />
      </Specimen>
      <Specimen title="No picture, broken picture, locked, locked until pressed" row>
        <UserQuelvaAvatar size={50} />
        <UserQuelvaAvatar size={50} source={{ uri: 'data:image/png;base64,' }} />
        <UserQuelvaAvatar size={50} showUserLocked />
        <UserQuelvaAvatar size={50} source={source} showUserLocked={locked} onPress={() => setLocked(!locked)} />
      </Specimen>
      <Specimen title="Moods, and a ring of the caller's" row>
        {[1, 2, 3, 4, 9].map((nivel) => (
          <UserQuelvaAvatar key={nivel} size={46} source={source} userMood={{ idFraseEstadoAnimo: 1, nivel }} />
        ))}
        <UserQuelvaAvatar size={46} source={source} borderColor={AppColors.gray} />
      </Specimen>
      <Specimen title="Personal states, and a forced disconnection" row>
        {personalStatus.map((status) => (
          <UserQuelvaAvatar key={status.idEstadoPersona} size={46} source={source} currentUserStatus={status} />
        ))}
        <UserQuelvaAvatar size={46} source={source} currentUserStatus={forced} />
      </Specimen>
      <Specimen title="FastImageQuelva fitted and covering, ImageQuelva" row>
        <FastImageQuelva source={source} style={styles.picture} />
        <FastImageQuelva source={source} resizeMode="cover" style={styles.picture} />
        <ImageQuelva source={source} style={styles.picture} />
      </Specimen>
      <Specimen title="Logos" row>
        <Image source={quelva_azul} resizeMode="contain" style={styles.picture} />
        <Image source={quelva_blanco} resizeMode="contain" style={[styles.picture, styles.dark]} />
        <Image source={logoQuelva} style={styles.wide} />
      </Specimen>
    </>
  );
}

/**
 * The grey behind the square shows what a picture leaves free: the portrait fitted into 80 by 80
 * measures 80 by 60, with a band of 10 above and below. The dark variant gives the white logo a
 * background to stand out from.
 */
const styles = StyleSheet.create({
  picture: { width: 80, height: 80, backgroundColor: AppColors.lightGray },
  dark: { backgroundColor: AppColors.primary },
  wide: { width: 162, height: 48 },
});
