/*
 * Takes documents through their signing in the browser: in signature nets, by rejection, and
 * through a separate signing app, and then manages the certificates and the signature image a
 * person keeps. The tests act on the screens and judge by what reached the sandbox, that is, the
 * parameters of its calls and the state of its files. A fault is set for a single call just before
 * the press that makes it, and repeating the press shows what the screen kept.
 */
import type { Page } from '@playwright/test';
import jpeg from 'jpeg-js';
import { demoFileNamed } from '../sandbox/features/files/demoFiles';
import { allFiles, type StoredFile } from '../sandbox/features/files/storedFiles';
import { demoNets } from '../sandbox/features/nets/demoNets';
import { DEMO_CERTIFICATE_PASSWORD, signatureImages } from '../sandbox/features/signatures/certificates';
import { PLAYED_SIGNATURE, signingApp } from '../sandbox/features/signatures/signingApp';
import { openFile, pickDocuments, topRoute } from './support/files';
import { accounts, expect, signIn, test } from './support/fixtures';
import { stackOf } from './support/home';
import { pickFromGallery } from './support/pictures';
import { choose, press } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Drops everything up to the last comma, so 'data:image/jpeg;base64,AAAA' becomes 'AAAA'. Base64
 * itself has no commas, so a bare string passes unchanged, and a missing image gives an empty
 * buffer.
 */
const fromBase64 = (image = '') => Buffer.from(image.replace(/^.*,/, ''), 'base64');

/** Waits for the alert and presses its first button. */
async function acknowledge(page: Page, text: string | RegExp) {
  await page.getByRole('alertdialog').filter({ hasText: text }).getByRole('button').first().click();
}

/**
 * Leaves the caller on the signing screen. Waiting for the route matters, because the fields
 * filled next could otherwise be sought on the screen being left.
 */
async function answerWith(page: Page, way: string) {
  await choose(page, 'Opciones', 'Firmar');
  await press(page, way);
  await expect.poll(() => topRoute(page)).toBe('signFile');
}

/**
 * Grabs 10 points inside the given corner, so that a box's own x and y can be passed. The pointer
 * moves by exactly dx and dy, in four steps, so the page sees a drag and not a single jump.
 */
async function drag(page: Page, from: { x: number; y: number }, dx: number, dy: number) {
  await page.mouse.move(from.x + 10, from.y + 10);
  await page.mouse.down();
  await page.mouse.move(from.x + 10 + dx, from.y + 10 + dy, { steps: 4 });
  await page.mouse.up();
}

/**
 * Takes the last match, and zeros where the element has no box because it is not visible.
 */
const boxOf = async (page: Page, testId: string) =>
  (await page.getByTestId(testId).last().boundingBox()) ?? { x: 0, y: 0, width: 0 };

test('a document passes through two nets: signed with a certificate in one and by hand in the other', async ({
  page,
  sandbox,
}) => {
  test.slow();
  sandbox.mutePushes();
  await signIn(page, 'manager');
  await openFile(page, sandbox, 'manager', 'Contrato de obra.pdf');
  await choose(page, 'Opciones', 'Solicitar firma digital');
  await page.getByRole('checkbox', { name: 'Portafirmas' }).click();
  // The search hides the net ticked just before. Both ids are expected in the call, so filtering
  // must not drop an earlier choice.
  await page.getByRole('searchbox').fill('obra');
  await expect(page.getByRole('checkbox')).toHaveCount(1);
  await page.getByRole('checkbox', { name: 'Firmas de obra' }).click();
  await press(page, 'Aceptar');
  await page.getByLabel('Texto de la actividad').fill('El contrato, para firmar');
  // After a 502 nobody can tell whether the request was carried out, and the alert says so. The
  // form has to stay filled, since the second press sends it again without typing.
  sandbox.fail('firma_enviarDocumentosAFirmar', { http: 502, error: null, times: 1 });
  await press(page, 'Solicitar');
  await acknowledge(page, 'puede que la operación se haya realizado');
  await press(page, 'Solicitar');
  await acknowledge(page, 'Documento enviado para su firma');
  // Index 0 is the call that failed. The nets go in one string, in the order in which they were
  // ticked.
  expect(sandbox.calls('firma_enviarDocumentosAFirmar')[0]?.params.idRedFirma).toBe(
    `${demoNets.signature},${demoNets.siteSignature}`,
  );

  // The newest file is the one just sent. The object itself is kept, and the checks after the
  // signing read its state and its net from it.
  const travelling = allFiles(sandbox.world).at(-1) as StoredFile;
  await openFile(page, sandbox, 'manager', travelling);
  await answerWith(page, 'Firma con certificado');
  await choose(page, /^Certificado:/, 'Certificado de Quelva');
  await page.getByLabel('Texto de la actividad').fill('Firmado en obra');
  await press(page, 'Firma con certificado');
  await choose(page, 'Elegir el sello', 'Firma corta');
  await press(page, 'Girar');
  // A drag far down the page. posicionY is expected to be 0 at the end, so the height is counted
  // from the foot of the page.
  await drag(page, await boxOf(page, 'marker'), 390, 700);
  // The wrong password comes first. Seal, turn and position are not chosen again for the second
  // round, so the second call, at index 1, shows that they outlived the refusal.
  for (const [password, told] of [
    ['mala', /Contraseña invalida/],
    [DEMO_CERTIFICATE_PASSWORD, 'Documento firmado'],
  ] as const) {
    await choose(page, 'Firmar', 'Aceptar');
    await page.getByPlaceholder('Contraseña', { exact: true }).fill(password);
    await press(page, 'Firmar');
    await acknowledge(page, told);
  }
  expect(sandbox.calls('firma_firmarDocumentos')[1]?.params).toMatchObject({
    tipoFirma: 'corta',
    orientacion: '90',
    posicionX: '535',
    posicionY: 0,
  });
  expect(travelling).toMatchObject({ firma: 'ENVIADO', place: { idRed: demoNets.siteSignature } });

  await openFile(page, sandbox, 'manager', travelling);
  await answerWith(page, 'Firma Grafométrica');
  await choose(page, /^Enviar a/, 'Enviar un email');
  await page.getByLabel('Nombre', { exact: true }).fill('Olivia Paz');
  await page.getByLabel('Email', { exact: true }).fill('Olivia@Example.org');
  await choose(page, /^Ext país/, '+34 - España');
  await page.getByPlaceholder('Teléfono').fill('600100200');
  await press(page, 'Firma Grafométrica');
  await press(page, 'Ajustar tamaño');
  // Turning swaps the sides: a mark 700 high would become 700 wide, which the page cannot hold, so
  // the turn is refused until the size is reduced.
  await page.getByLabel('Alto').fill('700');
  await press(page, 'Aceptar');
  await press(page, 'Girar');
  await acknowledge(page, 'La firma se sale de los márgenes');
  await press(page, 'Ajustar tamaño');
  await page.getByLabel('Ancho').fill('200');
  await page.getByLabel('Alto').fill('60');
  await press(page, 'Aceptar');
  await press(page, 'Girar');
  await choose(page, 'Firmar', 'Aceptar');
  await acknowledge(page, 'Solicitud enviada correctamente');
  // The size typed was 200 wide and 60 high; after the turn it is sent as ancho 60 and alto 200.
  // The address arrives in lower case, and -1 stands in the signer's id because the signer was
  // typed in and not chosen.
  expect(sandbox.calls('firma_firmarGrafometricaDeDocumento')[0]?.params).toMatchObject({
    idPersonaQueFirma: '-1',
    emailPersonaQueFirma: 'olivia@example.org',
    ancho: '60',
    alto: '200',
    posicionY: '642',
  });
  expect(demoFileNamed(sandbox.world, 'Contrato de obra.pdf').firma).toBe('GRAFOMÉTRICA');
});

test('a rejection carries its reason and its mention, and a failed one keeps them', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openFile(page, sandbox, 'manager', 'Certificación 04.pdf');
  await answerWith(page, 'Rechazar');
  const text = page.getByLabel('Texto de la actividad');
  await text.fill('Falta la cubierta, ');
  // Typed key by key, so that the list of people to mention can react to each letter.
  await text.pressSequentially('@Die');
  await press(page, /Diego/);
  // Leaving asks first, and staying must keep the text along with its mention.
  await choose(page, 'Volver', 'Seguir editando');
  sandbox.fail('firma_rechazarDocumentos', { error: 'La red está en mantenimiento', times: 1 });
  // The first round fails and the second succeeds with nothing typed in between. The call at index
  // 1 therefore proves that the failure kept both text and mention.
  for (const told of ['La red está en mantenimiento', 'Firma rechazada']) {
    await choose(page, 'Rechazar', 'Rechazar');
    await acknowledge(page, told);
  }
  // The field is gone once the rejection succeeds, so the screen has closed itself.
  await expect(text).toHaveCount(0);
  // The mention travels twice: as a tag in place of the name within the text, and in a list of its
  // own.
  expect(sandbox.calls('firma_rechazarDocumentos')[1]?.params).toMatchObject({
    texto: expect.stringContaining('Falta la cubierta, <mencion>2</mencion>'),
    idsPersonasEntornosMencionadas: '2:1',
  });
  expect(demoFileNamed(sandbox.world, 'Certificación 04.pdf').firma).toBe('RECHAZADO');
});

test('the signing app gets the document without the session, and only its signature is published', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await signIn(page, 'manager');
  await openFile(page, sandbox, 'manager', 'Certificación 04.pdf');
  await choose(page, 'Opciones', 'Firmar con autofirma');
  await press(page, 'Continuar');
  await choose(page, /^Página a firmar/, '3');
  await press(page, 'Continuar');

  signingApp(sandbox.world).cancels = true;
  await press(page, 'Firmar con AutoFirma');
  await acknowledge(page, 'Error al realizar firma');
  signingApp(sandbox.world).cancels = false;
  // splice(0) empties the array in place, so the page's own list of installed apps loses its
  // entries. Neither a cancelled nor an absent app may lead to a publication.
  await page.evaluate(() => window.quelva.linking.installedSchemes.splice(0));
  await press(page, 'Firmar con AutoFirma');
  await acknowledge(page, 'Autofirma no instalada');
  expect(sandbox.calls('firma_firmarConAutofirma')).toEqual([]);

  await page.evaluate(() => window.quelva.linking.installedSchemes.push('afirma'));
  // From here the signing works and only the publication fails. Pressing again must publish the
  // signature already made, so the number of orders at the signing app stays as it was.
  sandbox.fail('firma_firmarConAutofirma', { http: 502, error: null, times: 1 });
  await press(page, 'Firmar con AutoFirma');
  await page.getByRole('alertdialog').getByRole('button').click();
  const { size: timesSigned } = signingApp(sandbox.world).orders;
  // Holding the answer gives time to leave the screen. The signed file must still be offered when
  // the publication ends afterwards.
  const publish = sandbox.hang('firma_firmarConAutofirma');
  await press(page, 'Firmar con AutoFirma');
  await expect.poll(() => sandbox.calls('firma_firmarConAutofirma')).toHaveLength(2);
  expect(signingApp(sandbox.world).orders.size).toBe(timesSigned);
  await press(page, 'Volver');
  publish();
  await press(page, 'Ver fichero');
  await expect(page.getByRole('heading', { name: 'Certificación 04 (firmado).pdf' })).toBeVisible();
  expect(await stackOf(page)).toEqual(['home', 'carouselFiles', 'carouselFiles']);
  const original = demoFileNamed(sandbox.world, 'Certificación 04.pdf').bytes;
  // The published file is the original, byte for byte, followed by the app's signature.
  expect(allFiles(sandbox.world).at(-1)?.bytes).toEqual(Buffer.concat([original, Buffer.from(PLAYED_SIGNATURE)]));
  const order = [...signingApp(sandbox.world).orders.values()].at(-1);
  // The line breaks on both sides make this match page 3 alone, and not 30 or 31.
  expect(order?.params).toContain('\nsignaturePage=3\n');
  expect(jpeg.decode(fromBase64(order?.params.match(/^image=(.*)$/m)?.[1])).width).toBe(375);
  // The session's token is taken from the call that fetched the file, and must appear in nothing
  // exchanged through the signature storage.
  expect(JSON.stringify(sandbox.calls('afirma-signature-storage'))).not.toContain(
    sandbox.calls('ficheros_getFile')[0]?.params.TOKEN,
  );
});

test('certificates are made, read, uploaded and deleted; a signature is drawn or picked, and stored as a JPEG', async ({
  page,
  sandbox,
}) => {
  test.slow();
  await signIn(page, 'regular');
  await openRoute(page, 'certificates');
  await press(page, 'Crear certificado en Quelva');
  // The spaces around the first entry must not count: it has to agree with the repetition, and the
  // bare word opens the certificate below.
  await page.getByPlaceholder('Contraseña para el certificado').fill(' secreta ');
  await page.getByPlaceholder('Repetir contraseña').fill('secreta');
  await press(page, 'Crear certificado');
  // Both certificates bear the same name, so the new one shows only in the count.
  await expect(page.getByRole('button', { name: 'Opciones: Certificado de Quelva' })).toHaveCount(2);
  await choose(page, 'Opciones: Certificado de Quelva', 'Ver información');
  await page.getByPlaceholder('Contraseña', { exact: true }).fill('secreta');
  await press(page, 'Aceptar');
  await expect(page.getByText('Número de serie')).toBeVisible();
  await expect(page.getByText(/PUBLIC KEY/)).toHaveCount(0);
  await press(page, 'Volver');
  for (const name of ['mío.p12', 'perdido.p12']) {
    // The second upload reaches the sandbox but its answer is lost. After the alert the
    // certificate must be listed all the same.
    if (name === 'perdido.p12') sandbox.loseAnswer('ficheros_uploadCertificado', { times: 1 });
    await press(page, /^Subir un nuevo certificado/);
    await pickDocuments(page, { [name]: '0 certificado' });
    if (name === 'perdido.p12') await page.getByRole('alertdialog').getByRole('button').last().click();
    await expect(page.getByRole('button', { name: `Opciones: ${name}` })).toBeVisible();
  }
  await choose(page, 'Opciones: mío.p12', 'Eliminar');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Eliminar' }).click();
  await expect(page.getByText('mío.p12')).toBeHidden();

  // A function and not a value, so each call decodes the image stored at that moment; the last
  // poll depends on this.
  const stored = () => jpeg.decode(fromBase64(signatureImages(sandbox.world).get(accounts.regular.idPersona)));
  await page.getByRole('tab', { name: 'Firma', exact: true }).click();
  await press(page, 'Dibujar nueva firma');
  // A trial click waits until the canvas could be clicked, without clicking it. A drag begun
  // earlier could leave no stroke.
  await page.frameLocator('iframe[title="Dibujar firma"]').locator('canvas[width]').click({ trial: true });
  await drag(page, { x: 60, y: 200 }, 100, 40);
  await drag(page, { x: 60, y: 500 }, 250, 40);
  await press(page, 'Deshacer');
  await press(page, 'Aceptar');
  await expect(page.getByRole('img', { name: 'Mi firma' }).first()).toBeVisible();
  // The strokes are 100 and 250 wide. With the second undone the image must be about 100 wide, so
  // it is cut to what remains drawn.
  expect(Math.abs(stored().width - 100)).toBeLessThan(10);

  await pickFromGallery(page.getByRole('button', { name: /^Seleccionar su firma/ }));
  await press(page, 'Aceptar');
  // The drawn stroke was only about 40 high, so a height above 100 tells that the picked picture
  // has replaced it.
  await expect.poll(() => stored().height).toBeGreaterThan(100);
});
