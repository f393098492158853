/*
 * Shows the form controls in their usual states: buttons by type, then inputs, then switches and
 * check boxes. The buttons and inputs are static samples, while the working switches and boxes
 * share one value, so changing one moves the others with it.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Input } from '@/components/ui/controls/Input';
import { Switch } from '@/components/ui/controls/Switch';
import { AppColors } from '@/components/ui/theme';
import { Specimen } from '../Specimen';

/**
 * `as const` keeps the three button types as literals; as plain strings they would not fit a prop
 * that takes a fixed set of names.
 */
export default function Controls() {
  // Half of the linked controls show the opposite of this value and invert it again on change:
  // turning 'Silencio' on sets it to false, which turns 'Avisos' off and selects 'No'.
  const [on, setOn] = useState(true);
  return (
    <>
      {(['solid', 'outline', 'clear'] as const).map((type) => (
        <Specimen key={type} title={`Button, ${type}: ready, busy, disabled`} row>
          <Button type={type} title="Guardar" icon="check" />
          <Button type={type} title="Guardar" busy />
          <Button type={type} title="Guardar" disabled />
        </Specimen>
      ))}
      <Specimen title="Button with a long title" style={styles.form}>
        <Button
          color={AppColors.buttonAccept}
          title="Cerrar la sesión en todos los demás dispositivos de esta cuenta"
        />
      </Specimen>
      <Specimen title="Input" style={styles.form}>
        <Input label="Nombre" placeholder="Como te verán los demás" />
        <Input label="Correo" icon="envelope" defaultValue="ana.ruiz@" error="La dirección no es válida" />
        <Input label="Contraseña" secureTextEntry defaultValue="caballo-grapa" />
        <Input label="Organización" value="Talleres del Norte" disabled />
        <Input label="Descripción" multiline defaultValue={'Primera línea\nSegunda línea'} />
      </Specimen>
      <Specimen title="Switch and check box" row>
        <Switch label="Avisos" value={on} onValueChange={setOn} />
        <Switch label="Silencio" value={!on} onValueChange={(value) => setOn(!value)} />
        <Switch label="Fijo" value disabled />
        <CheckBox label="Recordarme" checked={on} onChange={setOn} />
        <CheckBox label="Sin marcar" checked={!on} onChange={(value) => setOn(!value)} />
        <CheckBox label="Bloqueada" checked disabled />
        <CheckBox label="Sí" radio checked={on} onChange={() => setOn(true)} />
        <CheckBox label="No" radio checked={!on} onChange={() => setOn(false)} />
        <CheckBox label="He leído y acepto las condiciones de uso y la política de privacidad" style={styles.wide} />
      </Specimen>
    </>
  );
}

/**
 * React Native does not shrink items by default, so `wide` lets the long label wrap inside the row
 * instead of running past its edge.
 */
const styles = StyleSheet.create({ form: { gap: 14, paddingHorizontal: 16 }, wide: { flexShrink: 1 } });
