import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { ConnectionStatus, NetworkStatus } from '../../device/network-status';
import { AddLogStatement } from '../logs/logs.actions';
import { SetNetworkIsAvailableError } from '../session-state/session.actions';

/** Keeps the session state's knowledge of the network connection up to date. */
@Injectable({ providedIn: 'root' })
export class NetworkStateWrapperService {
  static readonly COMPONENT_NAME = 'NetworkStateWrapperService';

  private readonly store = inject(Store);
  private readonly network = inject(NetworkStatus);
  private listening = false;

  async initialize(): Promise<void> {
    this.report('Initialer Netzwerkstatus', await this.network.getStatus());
    if (!this.listening) {
      this.listening = true;
      await this.network.onChange(status => this.report('Netzwerkwechsel', status));
    }
  }

  private report(event: string, { connected, connectionType }: ConnectionStatus): void {
    const text = `${event}: [verbunden: ${connected}] - [Netzwerktyp: ${connectionType}]`;
    this.store.dispatch(new AddLogStatement('NETWORK_STATE_CHANGE', text));
    this.store.dispatch(new SetNetworkIsAvailableError(!connected));
  }
}
