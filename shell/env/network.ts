/*
 * Keeps whether the phone is online and by what kind of network, and publishes on the message bus
 * when that changes. A handler given to `setHandler` receives the function that reports a state.
 * `HybridNetworkHandler` feeds it from the network plug-in, with labels refined by what the web
 * view knows.
 */
import { Observable } from '../../framework/core/events';
import { LOGGER } from '../../framework/core/logger';
import { MessageBus } from '../../framework/core/message-bus';
import { isConnected, Network } from '../../platform';

export const about = { version: '1.0', versionDetail: { major: 0, minor: 1, patch: 0 } };

export type NetworkState = 'ACTIVE' | 'INACTIVE';
type StateChange = (state: NetworkState, type: string) => void;

const labels: Record<string, string> = {
  unknown: 'Unknown',
  ethernet: 'Ethernet',
  wifi: 'WiFi',
  'slow-2g': 'Cell_2G',
  '2g': 'Cell_2G',
  '3g': 'Cell_3G',
  '4g': 'Cell_4G',
  cellular: 'Cell',
  none: 'None',
};

/** The phone tells wifi from cellular; where the web view knows more, such as the generation, its word counts. */
export function labelOf(connectionType: string, detail: { type?: string; effectiveType?: string } = {}): string {
  if (connectionType === 'wifi' && detail.type === 'ethernet') return labels.ethernet;
  // "slow-2g" gives "Cell_2G"; a missing or unlisted generation falls back to plain "Cell".
  if (connectionType === 'cellular') return labels[detail.effectiveType ?? ''] ?? labels.cellular;
  return labels[connectionType] ?? labels.unknown;
}

/**
 * Shared by the whole module. It starts as online, so a first report of ACTIVE changes nothing and
 * "Unknown" remains.
 */
const state = { State: 'ACTIVE' as NetworkState, NetworkType: 'Unknown' };

function stateChanged(State: NetworkState, NetworkType: string): void {
  // A new type alone is neither stored nor published: from WiFi to 4G, `getNetworkType` still says
  // "WiFi".
  if (State === state.State) return;
  const OldState = state.State;
  Object.assign(state, { State, NetworkType });
  MessageBus.publish('pelmor.env.network.stateChanged', { network: { ...state, OldState } });
}

export const network = {
  ...about,
  getState: (): NetworkState => state.State,
  getNetworkType: (): string => state.NetworkType,
  setHandler: (handler: { init(change: StateChange): void }): void => handler.init(stateChanged),
};

type Connection = { type?: string; effectiveType?: string };
const currentLabel = (connectionType: string) => labelOf(connectionType, (navigator as Navigator & { connection?: Connection }).connection);

export class HybridNetworkHandler extends Observable {
  readonly initialConfig: object;

  constructor(config: object = {}) {
    super();
    Object.assign(this, config);
    this.initialConfig = config;
    LOGGER.debug('Network State Handler set to', 'pelmor.env.handler.HybridNetworkHandler');
  }

  async init(change: StateChange): Promise<void> {
    // Listens before asking for the present state, so that a change in between isn't missed.
    void Network.addListener('networkStatusChange', ({ connected, connectionType }) =>
      change(connected ? 'ACTIVE' : 'INACTIVE', currentLabel(connectionType)),
    );
    // Only offline needs telling here, since online is what the state starts with.
    if (!(await isConnected())) change('INACTIVE', labels.none);
  }
}
