import { type Feature, openMethod } from '../../core/feature';
import { text } from '../../core/params';
import { Reply } from '../../core/reply';
import { defineState } from '../../core/world';

/** What the played signing app adds to a document. It is no signature. */
export const PLAYED_SIGNATURE = '\n% Signed by nobody, in the sandbox\n';

type Order = { pdf: string; algorithm: string; format: string; params: string };

/** The sandbox plays the signing app: it signs whatever reaches its storage, unless the person `cancels`. */
export const signingApp = defineState(() => ({ cancels: false, orders: new Map<string, Order>() }));

/** Stands in for that app's page library, with the operations that the app calls. Only the browser build gets it. */
export const signingLibrary = `
const AutoScript = (() => {
  let storage, retriever;
  const ask = async (url, body) => (await fetch(url, { method: 'POST', body: JSON.stringify(body) })).json();
  return {
    CHECKTIME_RECOMMENDED: 'recommended',
    checkTime: (mode, tolerance, url) => void ask(url, {}).catch(() => {}),
    setServlets: (...urls) => ([storage, retriever] = urls),
    cargarAppAfirma() {},
    async sign(pdf, algorithm, format, params, onSigned, onError) {
      try {
        const id = Math.random().toString(36).slice(2);
        await ask(storage, { id, pdf, algorithm, format, params });
        window.open('intent://sign?fileid=' + id + '#Intent;scheme=afirma;end');
        await new Promise((signed) => setTimeout(signed, 1000));
        const answer = await ask(retriever, { id });
        if (answer.pdf) onSigned(answer.pdf);
        else onError('cancelled', 'Operación cancelada');
      } catch (error) {
        onError('network', String(error));
      }
    },
  };
})();`;

// The page that asks has no origin.
const toAnyPage = (value: object) =>
  new Reply('application/json', JSON.stringify(value), { 'access-control-allow-origin': '*' });

export const signingServices: Feature['methods'] = {
  test: openMethod({}, ({ world }) => toAnyPage({ time: world.clock.now() })),

  'afirma-signature-storage': openMethod(
    { id: text, pdf: text, algorithm: text, format: text, params: text },
    ({ world }, { id, ...order }) => {
      signingApp(world).orders.set(id, order);
      return toAnyPage({});
    },
  ),

  'afirma-signature-retriever': openMethod({ id: text }, ({ world }, { id }) => {
    const { cancels, orders } = signingApp(world);
    const order = orders.get(id);
    if (!order || cancels) return toAnyPage({});
    return toAnyPage({
      pdf: Buffer.concat([Buffer.from(order.pdf, 'base64'), Buffer.from(PLAYED_SIGNATURE)]).toString('base64'),
    });
  }),
};
