/*
 * Checks how a plugin's number, message and platform together become one of the app's error codes.
 * Number 4 appears twice with different messages and results, which shows that a known message
 * outweighs the number. The case without a number ends at the general code, and a case naming no
 * platform runs as Android.
 */
import { biometricErrorCode as codes } from '../biometric-secret-store';
import { biometricFailureOf } from './native-secrets';

describe('biometricFailureOf', () => {
  it.each([
    { name: 'a finger that was not recognised once', code: '4', message: 'Too many failed attempts', expected: codes.authenticationFailed },
    { name: 'a lock-out', code: '4', message: 'Zu viele Versuche. Bitte später noch einmal versuchen.', expected: codes.lockedOut },
    { name: 'a newly enrolled finger', code: '0', message: 'Biometric enrollment changed', expected: codes.noSecretFound },
    { name: 'a cancelled check', code: '16', message: 'Abgebrochen', expected: codes.cancelledByUser },
    { name: 'a failure without a number', message: 'Authentication not available', expected: codes.internalError },
    { name: 'a lock-out on iOS', platform: 'ios', code: '2', message: '', expected: codes.lockedOut },
  ])('tells $name', ({ platform = 'android', expected, ...pluginError }) => {
    expect(biometricFailureOf(pluginError, platform)).toMatchObject({ code: expected });
  });
});
