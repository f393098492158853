// Start-up imports this file. What needs a heavy library stays out of it: see textAbstract.ts and textWithoutHtml.ts.
export { utf8ToBase64 as btoa_encoded } from './base64';
export { cropText } from './text/cropText';
export { removeEmptyHTMLTags, replaceImagesInTextEditor } from './text/html';
export { capitalizeName, normalizeFileName, sanitizeTextToSearch } from './text/letters';
export * from './text/mentions';
