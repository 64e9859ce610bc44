/*
 * Checks the insurance policy page from the first tick to the answer: when it can be submitted,
 * what is sent, and what is reported when the answer arrives. The answer is held back until a test
 * gives it, which makes the time of waiting visible.
 */
import { openCertificatePage } from '../../../testing/certificate-page';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { InsurancePolicyPage } from './insurance-policy.page';

/**
 * Kind 14 is the permission this page looks for, so every contract made here is offered.
 */
const contract = (contractNumber: string): HealthContract => ({ contractNumber, expired: false, permissions: [{ id: '14' }] });

describe('InsurancePolicyPage', () => {
  const open = (...numbers: string[]) => openCertificatePage(InsurancePolicyPage, numbers.map(contract));

  it('has the only contract ticked, and complains only when the user has unticked it', async () => {
    const page = await open('A');
    expect([page.canSubmit(), page.element.textContent]).toEqual([true, expect.not.stringContaining('Bitte wählen')]);
    await page.tick(0);
    expect([page.canSubmit(), page.element.textContent]).toEqual([false, expect.stringContaining('Bitte wählen Sie eine Versicherung')]);
    page.submit();
    expect(page.createAllServiceRequests).not.toHaveBeenCalled();
  });

  it('sends what is ticked at this moment, and once for an impatient user', async () => {
    const page = await open('A', 'B', 'C');
    // With several contracts nothing is ticked in advance.
    expect(page.canSubmit()).toBe(false);
    await page.tick(0);
    await page.tick(2);
    page.submit();
    // The second call comes while the first is still waiting for its answer and must send nothing.
    page.submit();
    expect(page.createAllServiceRequests).toHaveBeenCalledExactlyOnceWith(
      ['A', 'C'].map(contractId => ({
        permissionId: '14',
        requestData: { date: expect.stringMatching(/^01\.\d\d\.\d{4}$/), contractId, personNumber: null, name: 'Zusatzversicherung' },
      })),
    );
    expect(page.isWaiting()).toBe(true);
    await page.answerWith(false);
    expect(page.handleReturnValue).toHaveBeenCalledExactlyOnceWith(
      false,
      'insurancePolicy',
      expect.objectContaining({ aborted: false }),
      expect.any(Array),
    );
    // Once the answer is there, the page can submit again.
    page.submit();
    expect(page.createAllServiceRequests).toHaveBeenCalledTimes(2);
  });

  it('says that the page was left when the answer comes later', async () => {
    const page = await open('A');
    page.submit();
    // The event Ionic fires on leaving a page comes before the answer here, so aborted must be
    // true by then.
    page.element.dispatchEvent(new Event('ionViewWillLeave'));
    await page.answerWith(true);
    expect(page.handleReturnValue.mock.lastCall?.[2].aborted).toBe(true);
  });
});
