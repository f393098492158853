/*
 * Builds the HTML pages that a browser opens around the app: a desk with the app in an iframe, a
 * mailbox for the sandbox's mail, and plain placeholders. Every page goes through `page`, which
 * wraps a body in one shared document and style sheet. The mailbox reads the mail from the world
 * at each request, while the account list is put together once, when the module loads.
 */
import { formatTime } from '../core/clock';
import { type Feature, openMethod } from '../core/feature';
import { type Mail, sentMail } from '../core/mail';
import { flag } from '../core/params';
import { escapeHtml, htmlReply } from '../core/reply';
import { accounts, DEMO_PASSWORD } from '../directory/accounts';

/**
 * Title and body are inserted as markup without escaping, so a caller must escape any text that
 * may hold `<` or `&`. `user-select: all` lets one click select a whole code, password or account
 * e-mail. At a width of 440 pixels or less the iframe loses its border and fills the screen.
 */
const page = (title: string, body: string) =>
  htmlReply(`<!doctype html><html lang="en"><meta charset="utf-8"><title>${title}</title>
<meta name="viewport" content="width=device-width, initial-scale=1"><link rel="icon" href="data:,">
<style>
  body { margin: 0; background: #eef1f5; color: #1c2530; font: 15px/1.45 system-ui, sans-serif }
  main { max-width: 560px; margin: auto; padding: 8px 16px }
  article { margin: 12px 0; padding: 14px 18px; border-radius: 12px; background: white; overflow-wrap: anywhere }
  h2 { margin: 2px 0; font-size: 17px } p { margin: 6px 0 } a { color: #1461b8 } small, dd { color: #566372 }
  dt { margin-top: 7px } dd { margin: 0; font-size: 13px } code, dt { font-weight: 600; user-select: all }
  article code { font-size: 24px; letter-spacing: 3px }
  .desk { display: flex; flex-wrap: wrap; gap: 0 48px; min-height: 100vh; align-items: center; justify-content: center }
  iframe { width: 400px; height: min(800px, 100vh - 40px); border: 10px solid #1c2530; border-radius: 30px; background: white }
  aside { width: 350px }
  @media (max-width: 440px) { iframe { width: 100vw; height: 100dvh; border: 0; border-radius: 0 } }
</style>${body}</html>`);

/**
 * Escapes the texts of the mail, because the result goes into the page as markup. Code and link
 * are optional, and a mail without them yields neither element. The time is shown for Madrid,
 * whatever the reader's own zone.
 */
const letter = ({ to, subject, text, link, code, sentAt }: Mail) => `<article>
<small>${escapeHtml(to)} · ${formatTime(sentAt, 'Europe/Madrid')}</small>
<h2>${escapeHtml(subject)}</h2><p>${escapeHtml(text)}</p>
${code ? `<code>${escapeHtml(code)}</code>` : ''}${link ? `<a href="${escapeHtml(link)}">${escapeHtml(link)}</a>` : ''}
</article>`;

const accountList = `<aside><h1>Quelva sandbox</h1>
<p>The password of every account is <code>${DEMO_PASSWORD}</code></p>
<p>E-mails arrive in the <a href="/mailbox" target="mailbox">mailbox</a>. For a second person, use a private window.</p>
<dl>${Object.values(accounts)
  .map(({ email, about }) => `<dt>${email}</dt><dd>${escapeHtml(about)}</dd>`)
  .join('')}</dl></aside>`;

/** A page of the platform that the app only opens. */
const standIn = (title: string, text: string) =>
  openMethod({}, () => page(title, `<main><h1>${title}</h1><p>${text}</p></main>`));

/** Pages for a person who is trying the app. */
export const pages: Feature = {
  methods: {
    phone: openMethod({ gallery: flag }, (_call, { gallery }) => {
      // The gallery flag switches two things together: the address in the frame and whether the
      // account list stands beside it.
      const frame = `<iframe title="Quelva" src="${gallery ? '/gallery/' : '/'}"></iframe>`;
      return page('Quelva', `<div class="desk">${frame}${gallery ? '' : accountList}</div>`);
    }),

    mailbox: openMethod({}, ({ world }) => {
      // `toSorted` makes a copy, so the list from `sentMail` keeps its order. The newest comes
      // first: times 100, 300, 200 become 300, 200, 100.
      const letters = sentMail(world).toSorted((a, b) => b.sentAt - a.sentAt);
      return page(
        'Mailbox',
        `<main><h1>Mailbox</h1><p><a href="">Check for new mail</a></p>${letters.map(letter).join('')}</main>`,
      );
    }),

    docs: standIn('Documents', "The web app's document would show here."),
    faq: standIn('Frequently asked questions', "The public web site's help would show here."),
    islas: standIn('Islands', "The tourism site's page about the island would show here."),
    politicas: standIn('Policies', "The public web site's legal pages would show here."),
    solicitarBaja: standIn('Cancel your account', 'The web app would take the request here. Nothing was cancelled.'),
    store: standIn('Store', "A phone would show the app's store page here."),
  },
};
