import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Store } from '@ngxs/store';
import { NgTemplateOutlet } from '@angular/common';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { SessionState } from '../../core/session-state/session.state';
import { createFieldId } from '../form-field/field-id';
import { followControl } from '../form-field/follow-control';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';
import { FieldValidationMessageComponent } from '../messages/field-validation-message.component';

/**
 * An on/off switch: a row with label, link and message, or without a label the bare switch, which its page names with
 * a `<label for>`. It reports what the user does, never what the page itself writes into the control.
 */
@Component({
  selector: 'app-toggle-input-item',
  imports: [FieldValidationMessageComponent, FormInputRowContainerComponent, NgTemplateOutlet, ReactiveFormsModule],
  templateUrl: './toggle-input-item.component.html',
  styleUrl: './toggle-input-item.component.css',
  host: { '[attr.id]': 'null' }, // it belongs to the switch inside alone
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ToggleInputItem {
  static readonly COMPONENT_NAME = 'ToggleInputItem';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);

  readonly control = input.required<FormControl>();
  readonly label = input('');
  readonly id = input<string>();
  readonly isMandatory = input(false, { transform: booleanAttribute });
  /** Shown once the user has switched a mandatory switch off, or the page has asked for it. */
  readonly errorMessage = input('');
  readonly linkText = input<string>();
  readonly linkURL = input<string>();
  readonly label2 = input<string>();
  readonly alternateBackground = input(false, { transform: booleanAttribute });
  /** "mediumTopMargin", "largeTopMargin" or "buttonMargin" */
  readonly extraClass = input('');
  readonly webtrekkCaller = input('');
  /** Pages may set these inputs, but nothing depends on them. */
  readonly errorOrder = input<readonly string[]>([]);
  readonly i18nPath = input('');
  readonly onChangeEvent = output<void>();

  protected readonly fieldId = createFieldId(this.id);
  protected readonly look =
    this.store.selectSnapshot(SessionState.isIos) && !this.store.selectSnapshot(SessionState.isBrowser) ? 'iosToggle' : 'androidToggle';
  private readonly wasRefused = signal(false);
  private readonly isOff = followControl(this.control, ({ value }) => value === false);
  /** A page that switches on by itself takes the message away. */
  protected readonly hasErrors = computed(() => this.wasRefused() && !!this.isOff());
  protected readonly errorMsg = computed(() => (this.hasErrors() ? this.errorMessage() : ''));

  protected valueChanged(): void {
    this.handleError();
    this.onChangeEvent.emit();
  }

  protected actionLegal(event: Event): void {
    event.preventDefault();
    this.webtrekk.trackAction(`${this.webtrekkCaller()}.${ToggleInputItem.COMPONENT_NAME}.LegalLink`);
    void this.urlOpener.openInInternalBrowser(this.linkURL() ?? '');
  }

  /** Shows the message when a mandatory switch is off. Pages may call it when their form is sent like that. */
  handleError(): void {
    this.wasRefused.set(this.isMandatory() && this.control().value === false);
  }
}
