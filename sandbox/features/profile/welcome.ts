/*
 * Prepares what a person meets at a first sign-in: a privacy notice in Spanish HTML, filled in
 * with a name and a domain, and a description of the form fields still to be completed. Both are
 * computed from the arguments alone, so nothing is stored here.
 */
import { DEFAULT_PICTURE, NO_NAME, type Person } from '../../directory/person';

export const privacyPolicy = ({ nombre, domain }: { nombre: string; domain: string }) => ({
  titulo: 'Política de privacidad',
  check: 'He leído y acepto la política de privacidad',
  texto: `<h3>Quién trata sus datos</h3>
<p><b>${nombre}</b> es responsable de los datos que usted guarda en Quelva.</p>
<h3>Para qué los usamos</h3>
<ul>
<li>Para que sus compañeros le reconozcan: su nombre, su foto y su puesto.</li>
<li>Para entregar sus mensajes, tareas y archivos a quien usted elija.</li>
<li>Para proteger su cuenta: la fecha y el dispositivo de cada acceso.</li>
</ul>
<h3>Cuánto tiempo los conservamos</h3>
<p>Mientras forme parte de la organización y, después, solo el que exija la ley. No los cedemos a nadie.</p>
<h3>Sus derechos</h3>
<p>Puede consultarlos, corregirlos o pedir que se borren escribiendo a
<a href="mailto:privacidad@${domain}">privacidad@${domain}</a>. El texto completo está en
<a href="https://${domain}/privacidad">nuestra web</a>.</p>`,
});

const field = (campo: string, etiqueta: string, obligatorio: boolean, tipo = 'string') => ({
  campo,
  etiqueta,
  tipo,
  obligatorio,
});

/** What a person is asked for at their first sign-in. */
export function fieldsToFill({ nombre, apellido1, nombreImagen }: Person) {
  const basico = {
    nombre: 'basico',
    campos: [
      field('nombre', 'Nombre', true),
      field('apellido1', 'Primer apellido', true),
      field('apellido2', 'Segundo apellido', false),
    ],
  };
  const foto = { nombre: 'foto', campos: [field('foto', 'Foto de perfil', false, 'imagen')] };
  // One placeholder is enough to bring up the assistant. The second surname is not looked at, in
  // keeping with its field being optional.
  const mostrarAsistente = nombre === NO_NAME || apellido1 === NO_NAME;
  // The default picture adds a section but never brings up the assistant by itself: with both
  // names filled in, the answer is false with no sections, whatever the picture.
  const secciones = nombreImagen === DEFAULT_PICTURE ? [basico, foto] : [basico];
  return { mostrarAsistente, infoRellenar: { secciones: mostrarAsistente ? secciones : [] } };
}
