/*
 * Puts both toggle components on one host page with the same feature name, so that the page's text
 * shows which of the two lets its content through. Each test starts the test app before a page is
 * created, because the components inject their toggle service on creation.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';
import { FeaturetoggleDisabledComponent } from './featuretoggle-disabled.component';
import { FeaturetoggleComponent } from './featuretoggle.component';

@Component({
  imports: [FeaturetoggleComponent, FeaturetoggleDisabledComponent],
  template: `
    <app-featuretoggle [feature]="feature()">on</app-featuretoggle>
    <app-featuretoggle-disabled [feature]="feature()">off</app-featuretoggle-disabled>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class FeaturePage {
  readonly feature = input.required<FeatureName>();
}

describe('feature toggles in templates', () => {
  // Returns a reader instead of the text, so that a test can render and read the same page again
  // later. The name is a plain string, which lets a row pass one that is no known feature.
  function open(feature: string) {
    const fixture = TestBed.createComponent(FeaturePage);
    // Must come before the first detectChanges: the input is required, and the children read it in
    // ngOnInit.
    fixture.componentRef.setInput('feature', feature);
    fixture.detectChanges();
    return () => {
      fixture.detectChanges();
      return fixture.nativeElement.textContent.trim();
    };
  }

  it.each([
    { feature: 'requestCertificate', shown: 'on' },
    { feature: 'imageTypeEvaluation', shown: 'off' }, // not in this build
    { feature: 'unheardOf', shown: 'off' },
  ])('show one of the two contents for "$feature"', ({ feature, shown }) => {
    startTestApp();
    expect(open(feature)()).toBe(shown);
  });

  it('keep for life the answer that they got when they were created', () => {
    startTestApp();
    const openedBefore = open('requestCertificate');
    TestBed.inject(FeatureToggleService).disableRuntimeFeature('requestCertificate');
    // The first page rendered again, yet its ngOnInit did not run a second time.
    expect(openedBefore()).toBe('on');
    expect(open('requestCertificate')()).toBe('off');
  });
});
