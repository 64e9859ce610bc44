/*
 * Hands errors straight to the global handler and checks the three places where they can end up:
 * the log in the store, the alert and the console. The alert controller is replaced by a stub, and
 * console.error by a silent mock that each test restores at its end.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { LogStatement } from '../logs/logs.model';
import { LogsState } from '../logs/logs.state';
import { AlertController } from '../overlay/overlay-controllers';
import { GlobalErrorHandler } from './global-error-handler';

it('says what failed when a call was not caught, without the query of its address', () => {
  // The handler is not provided in root, so it has to be listed. showInTurn returns a promise
  // because the handler attaches a catch to it.
  const { store } = startTestApp([GlobalErrorHandler, { provide: AlertController, useValue: { showInTurn: async () => {} } }]);
  const console = vi.spyOn(globalThis.console, 'error').mockImplementation(() => {});
  TestBed.inject(GlobalErrorHandler).handleError(new HttpErrorResponse({ status: 500, url: 'https://insurer.example/users?key=1' }));
  const [{ text }] = store.selectSnapshot(LogsState.getLogs) as [LogStatement];
  expect(text).toContain('500');
  expect(text).not.toContain('key=1');
  // The console gets the error on a path of its own, through printable, so it is checked
  // separately from the log.
  expect(JSON.stringify(console.mock.calls)).not.toContain('key=1');
  console.mockRestore();
});

it('records a failure that nobody handles, shows it as plain text and passes it on', async () => {
  const showInTurn = vi.fn(async () => {});
  const { store } = startTestApp([GlobalErrorHandler, { provide: AlertController, useValue: { showInTurn } }]);
  const console = vi.spyOn(globalThis.console, 'error').mockImplementation(() => {});
  const failure = new Error('<img src=x>');
  TestBed.inject(GlobalErrorHandler).handleError(failure);

  // The log keeps the markup as it is; only the message of the alert is escaped.
  expect(store.selectSnapshot(LogsState.getLogs)[0]).toMatchObject({ type: 'EXCEPTION', text: 'GlobalError: Error: <img src=x>' });
  expect(showInTurn).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({ header: 'Unbekannter Fehler', message: expect.not.stringContaining('<img'), buttons: ['OK'] }),
  );
  expect(console).toHaveBeenCalledWith('ERROR', failure);
  console.mockRestore();
});

it('does not trouble the user with remarks of the browser', () => {
  const showInTurn = vi.fn();
  const { store } = startTestApp([GlobalErrorHandler, { provide: AlertController, useValue: { showInTurn } }]);
  const console = vi.spyOn(globalThis.console, 'error').mockImplementation(() => {});
  // The handler recognises such a remark by the ErrorEvent in its cause, not by its message.
  const remark = new Error('An ErrorEvent with no error occurred', { cause: new ErrorEvent('error', { message: 'ResizeObserver loop' }) });
  TestBed.inject(GlobalErrorHandler).handleError(remark);
  expect(showInTurn).not.toHaveBeenCalled();
  expect(store.selectSnapshot(LogsState.getLogs)).toEqual([]);
  // Remarks skip the log and the alert but still reach the console.
  expect(console).toHaveBeenCalledWith('ERROR', remark);
  console.mockRestore();
});
