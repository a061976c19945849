import { encode } from '../core/vyr';

/** An answer counts only while its question stands. Remembers what is asked about, and says later whether that is still so. */
export function stands(about: () => unknown): () => boolean {
  const asked = encode(about());
  return () => encode(about()) === asked;
}
