import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';

/** Shows what is placed inside it only when the feature is off. It asks once, when it is created. */
@Component({
  selector: 'app-featuretoggle-disabled',
  template: `
    @if (featureDisabled) {
      <ng-content />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FeaturetoggleDisabledComponent implements OnInit {
  private readonly featureToggleService = inject(FeatureToggleService);

  readonly feature = input.required<FeatureName>();
  protected featureDisabled = true;

  ngOnInit(): void {
    this.featureDisabled = this.featureToggleService.featureDisabled(this.feature());
  }
}
