/*
 * Checks that the arrow moves to the end only when tenant and look both ask for it. The first and
 * the last row each miss one of the two conditions.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { HELTRAVA_CONFIG, levelConfig } from '../../core/config/level-config';
import { BackgroundLinkButtonComponent } from './background-link-button.component';

describe('BackgroundLinkButtonComponent', () => {
  it.each([
    { tenant: 'VALDORIA', type: 'Alert', atEnd: false },
    { tenant: 'OSTRELA', type: 'Alert', atEnd: true },
    { tenant: 'OSTRELA', type: 'AlertInfo', atEnd: false },
  ])('has its arrow at the end for $tenant in the look "$type": $atEnd', async ({ tenant, type, atEnd }) => {
    // Has to come before the component is created, which reads the tenant once while its fields
    // are set up.
    startTestApp([{ provide: HELTRAVA_CONFIG, useValue: { ...levelConfig, tenant } }]);
    const fixture = TestBed.createComponent(BackgroundLinkButtonComponent);
    fixture.componentRef.setInput('type', type);
    await fixture.whenStable();
    expect((fixture.nativeElement as HTMLElement).querySelector('.arrow-at-end') !== null).toBe(atEnd);
  });
});
