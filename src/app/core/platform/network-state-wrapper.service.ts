/*
 * Reports the connection to the store, once per initialization and again whenever the device
 * announces a change. Both ways run through the same report, which writes a log line and sets the
 * error flag together, so the two tell the same status.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { once } from '../common/once';
import { ConnectionStatus, NetworkStatus } from '../../device/network-status';
import { AddLogStatement } from '../logs/logs.actions';
import { SetNetworkIsAvailableError } from '../session-state/session.actions';

/** Keeps the session state's knowledge of the network connection up to date. */
@Injectable({ providedIn: 'root' })
export class NetworkStateWrapperService {
  static readonly COMPONENT_NAME = 'NetworkStateWrapperService';

  private readonly store = inject(Store);
  private readonly network = inject(NetworkStatus);
  private readonly listen = once(() => this.network.onChange(status => this.report('Netzwerkwechsel', status)));

  async initialize(): Promise<void> {
    // The initial status is reported before listening begins. If reading it fails, initialize
    // rejects and no listener is registered by that call.
    this.report('Initialer Netzwerkstatus', await this.network.getStatus());
    await this.listen();
  }

  private report(event: string, { connected, connectionType }: ConnectionStatus): void {
    const text = `${event}: [verbunden: ${connected}] - [Netzwerktyp: ${connectionType}]`;
    this.store.dispatch(new AddLogStatement('NETWORK_STATE_CHANGE', text));
    // The flag means that the network is missing, hence the negation: connected false sets it to
    // true.
    this.store.dispatch(new SetNetworkIsAvailableError(!connected));
  }
}
