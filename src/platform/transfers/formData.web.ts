/*
 * Builds the browser's own `FormData`, with the parts in their given order.
 */
import { blobAt } from '../files.web';
import type { ToFormData } from './formData';

/**
 * The browser writes the multipart boundary into Content-Type itself; a value set by hand would
 * lack it.
 */
const SET_BY_THE_BROWSER = ['Content-Type', 'User-Agent', 'Connection'];

export const toFormData: ToFormData = async (parts, headers) => {
  const body = new FormData();
  for (const { name, data, filename, type } of parts) {
    body.append(name, filename === undefined ? data : new File([await blobAt(data)], filename, { type }));
  }
  const allowed = Object.entries(headers).filter(([name]) => !SET_BY_THE_BROWSER.includes(name));
  return { body, headers: Object.fromEntries(allowed) };
};
