import { TestBed } from '@angular/core/testing';
import { AlertController } from '@ionic/angular';
import { startTestApp } from '../../../testing/test-app';
import { LogsState } from '../logs/logs.state';
import { GlobalErrorHandler } from './global-error-handler';

it('records a failure that nobody handles, shows it as plain text and passes it on', async () => {
  const create = vi.fn(async () => ({ present: async () => {} }));
  const { store } = startTestApp([GlobalErrorHandler, { provide: AlertController, useValue: { create } }]);
  const console = vi.spyOn(globalThis.console, 'error').mockImplementation(() => {});
  const failure = new Error('<img src=x>');
  TestBed.inject(GlobalErrorHandler).handleError(failure);

  expect(store.selectSnapshot(LogsState.getLogs)[0]).toMatchObject({ type: 'EXCEPTION', text: 'GlobalError: Error: <img src=x>' });
  expect(create).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ header: 'Unbekannter Fehler', message: expect.not.stringContaining('<img'), buttons: ['OK'] }),
  );
  expect(console).toHaveBeenCalledWith('ERROR', failure);
  console.mockRestore();
});
