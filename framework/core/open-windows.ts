interface Sign {
  id: string;
  isOpen: boolean;
  /** The others answer with a sign of their own. */
  isNew?: boolean;
}

const channel = new BroadcastChannel('windows');
const id = Math.random().toString(36).slice(2);
const others = new Set<string>();
const tell = (sign: Omit<Sign, 'id'>): void => channel.postMessage({ id, ...sign });

channel.onmessage = ({ data }: MessageEvent<Sign>) => {
  if (data.isOpen) others.add(data.id);
  else others.delete(data.id);
  if (data.isNew) tell({ isOpen: true });
};

/** The portal may be open in several windows of the browser. */
export const openWindows = {
  enter: (): void => tell({ isOpen: true, isNew: true }),
  leave: (): void => tell({ isOpen: false }),
  isLast: (): boolean => others.size === 0,
};
