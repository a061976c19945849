/*
 * Keeps one picture for each user in the ledger, under the user's ID, and sends it back as raw
 * bytes.
 */
import type { Ledger } from '../ledger';
import { reply, type Servlet } from '../portal-env';
import { words } from '../words';

/** The picture's bytes. A user without one gets an empty reply. */
export const userPicture =
  ({ pictures }: Ledger): Servlet =>
  async (c) => {
    const picture = pictures.get(c.var.session.user!.id);
    return c.body(picture ? await picture.arrayBuffer() : '');
  };

/**
 * In bytes; a file of exactly this size is still accepted.
 */
const largest = 2_000_000;

export const storePicture =
  ({ pictures }: Ledger): Servlet =>
  (c) => {
    const {
      file,
      session: { user },
    } = c.var;
    // The type is the one declared with the upload; the bytes aren't looked at. A refusal leaves
    // the earlier picture in place.
    if (!file || !/^image\/(png|jpeg)$/.test(file.type) || file.size > largest) {
      return reply(c, {
        success: 'false',
        data: {
          response: words('Please choose a PNG or JPEG picture of at most 2 MB.', 'يرجى اختيار صورة PNG أو JPEG لا تتجاوز 2 ميغابايت.'),
        },
      });
    }
    pictures.set(user!.id, file);
    return reply(c, { success: 'true', data: {} });
  };
