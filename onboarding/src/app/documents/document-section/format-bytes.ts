/**
 * Writes a byte count in a readable unit, in steps of 1024.
 */
const units = ['Bytes', 'KB', 'MB', 'GB', 'TB', 'PB', 'EB', 'ZB', 'YB'];

export function formatBytes(bytes: number, decimals = 2): string {
  if (!bytes) return '0 Bytes';
  const unit = Math.floor(Math.log(bytes) / Math.log(1024));
  // 1536 gives unit 1, hence 1.5 KB; `Number` drops trailing zeros.
  return `${Number((bytes / 1024 ** unit).toFixed(Math.max(0, decimals)))} ${units[unit]}`;
}
