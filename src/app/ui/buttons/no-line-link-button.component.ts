import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { sleep } from '../../core/common/helpers';
import { TextButton } from './text-button';

const TYPEFACES = { small: 'globalFontMedium_14', medium: 'globalFontMedium_17', large: 'globalFontMedium_18' };

/** So long the pressed look stands before the page reacts, and once more before it goes. */
const PRESSED_LOOK = 100;

/** A link without underline. It reports a click only after its pressed look could be seen. */
@Component({
  selector: 'app-no-line-link-button',
  template: `
    <button type="button" [class]="classes()" [attr.data-position]="position()" [id]="id()" (click)="press()">
      @if (hasIcon()) {
        <ng-content />
      }
      <span [class]="extraClass()" [innerHTML]="label()"></span>
    </button>
  `,
  styleUrls: ['./text-button.css', './no-line-link-button.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NoLineLinkButtonComponent extends TextButton implements OnInit {
  private readonly destroyRef = inject(DestroyRef);

  readonly position = input<'left' | 'center' | 'right'>('left');
  readonly size = input<keyof typeof TYPEFACES>('medium');
  /** Classes of the app's style sheet, or "colouredText", "leftPadding", "margintop10" and "buttonWithBackground". */
  readonly extraClass = input('');
  /** The pressed look: such classes as well, or "leftPaddingClicked". */
  readonly extraClickedClass = input('');
  /** Without it the pressed look stays, as the page is left with the click. */
  readonly resetClicked = input(false, { transform: booleanAttribute });

  private readonly ownClasses = signal('');
  private readonly pressed = signal(false);
  protected readonly classes = computed(() => `${this.ownClasses()} ${this.pressed() ? this.extraClickedClass() : ''}`);

  ngOnInit(): void {
    this.ownClasses.set(`${TYPEFACES[this.size()]} ${this.size()} linkbutton ${this.extraClass()}`);
  }

  protected async press(): Promise<void> {
    this.pressed.set(true);
    await sleep(PRESSED_LOOK);
    if (this.destroyRef.destroyed) {
      return; // nobody listens any more
    }
    this.onClickEvent.emit();
    if (this.resetClicked()) {
      await sleep(PRESSED_LOOK);
      this.pressed.set(false);
    }
  }
}
