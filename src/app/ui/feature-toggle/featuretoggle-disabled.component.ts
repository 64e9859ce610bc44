import { ChangeDetectionStrategy, Component, OnInit, inject, input } from '@angular/core';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { Logger } from '../../core/logging/logger';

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
  static readonly COMPONENT_NAME = 'FeaturetoggleDisabledComponent';

  private readonly logger = inject(Logger);
  private readonly featureToggleService = inject(FeatureToggleService);

  readonly feature = input('');
  protected featureDisabled = true;

  ngOnInit(): void {
    this.logger.log(FeaturetoggleDisabledComponent.COMPONENT_NAME, this.feature());
    this.featureDisabled = this.featureToggleService.featureDisabled(this.feature());
  }
}
