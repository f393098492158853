import { openOutside } from '@/components/ui/outside/openOutside';
import { WebFrame } from '@/platform/WebFrame';

const STYLE = `<style>
body { margin: 16px 20px; font: 14pt/1.4 Roboto, Helvetica, Arial, sans-serif; color: #222; overflow-wrap: break-word; }
h3 { font-size: 15pt; font-weight: bold; text-align: center; color: #17233d; }
p { font-size: 14pt; }
table { width: 100%; max-width: 100%; }
a { color: #0277bb; }
</style>`;

function follow(address: string) {
  if (/^(https?|mailto):/i.test(address)) openOutside(address);
}

/** A legal text that the server gives as HTML. No script runs in it, and only web and mail links open, outside. */
export function PolicyHtml({ html, title }: { html: string; title: string }) {
  return <WebFrame title={title} html={STYLE + html} onNavigation={follow} />;
}
