import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { FeatureName } from '../../core/config/feature-toggles';

/** Shows what is placed inside it only when the feature is on. It asks once, when it is created. */
@Component({
  selector: 'app-featuretoggle',
  template: `
    @if (featureEnabled) {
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
export class FeaturetoggleComponent implements OnInit {
  private readonly featureToggleService = inject(FeatureToggleService);

  readonly feature = input.required<FeatureName>();
  protected featureEnabled = false;

  ngOnInit(): void {
    this.featureEnabled = this.featureToggleService.featureEnabled(this.feature());
  }
}
