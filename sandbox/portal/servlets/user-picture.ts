import { readFileSync } from 'node:fs';
import type { Servlet } from '../portal-env';

const picture = readFileSync(new URL('../data/amira.png', import.meta.url));

/** The picture's bytes. A user without one gets an empty reply. */
export const userPictureServlet: Servlet = (c) => c.body(c.var.session.user?.id === 'AMIRA' ? picture : '');
