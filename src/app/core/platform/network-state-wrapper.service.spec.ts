/*
 * Runs the network service against a hand-made network source and the real store, with two
 * initializations and then one change. The source keeps the listeners it is given, which lets the
 * test play a connection change itself and shows how many were registered. Results are read from
 * the session state and from the log.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { ConnectionStatus, NetworkStatus } from '../../device/network-status';
import { LogsState } from '../logs/logs.state';
import { SessionState } from '../session-state/session.state';
import { NetworkStateWrapperService } from './network-state-wrapper.service';

describe('NetworkStateWrapperService', () => {
  it('records the connection at each start, and each change once', async () => {
    const listeners: ((status: ConnectionStatus) => void)[] = [];
    const network = {
      getStatus: async () => ({ connected: false, connectionType: 'none' }),
      // Collects rather than replaces: a second registration would stay visible as a second log
      // line for the same change.
      onChange: async (listener: (status: ConnectionStatus) => void) => void listeners.push(listener),
    };
    const { store } = startTestApp([{ provide: NetworkStatus, useValue: network }]);
    const service = TestBed.inject(NetworkStateWrapperService);
    await service.initialize();
    expect(store.selectSnapshot(SessionState.networkIsNotAvailableError)).toBe(true);
    await service.initialize();
    listeners.forEach(listener => listener({ connected: true, connectionType: 'wifi' }));
    expect(store.selectSnapshot(SessionState.networkIsNotAvailableError)).toBe(false);
    // Two initializations give two initial lines, but the change appears once, because the second
    // initialization has registered no further listener.
    expect(store.selectSnapshot(LogsState.getLogs).map(({ type, text }) => `${type} ${text}`)).toEqual([
      'NETWORK_STATE_CHANGE Initialer Netzwerkstatus: [verbunden: false] - [Netzwerktyp: none]',
      'NETWORK_STATE_CHANGE Initialer Netzwerkstatus: [verbunden: false] - [Netzwerktyp: none]',
      'NETWORK_STATE_CHANGE Netzwerkwechsel: [verbunden: true] - [Netzwerktyp: wifi]',
    ]);
  });
});
