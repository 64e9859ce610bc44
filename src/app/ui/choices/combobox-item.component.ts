import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ErrorMessageMapperService } from '../../core/errors/error-message-mapper.service';
import { TEXTS } from '../../core/texts/text-table';
import { FieldButtonComponent } from '../form-field/field-button.component';
import { FieldControlComponent } from '../form-field/field-control.component';
import { FieldErrorHelper } from '../form-field/field-error.helper';
import { createFieldId } from '../form-field/field-id';
import { FieldLineComponent } from '../form-field/field-line.component';
import { FormFieldComponent } from '../form-field/form-field.component';
import { KeyValueEntry, textOf } from './key-value-entry.model';
import { KeyValueSelectorComponent } from './key-value-selector.component';

/** What the styles of the list give to one entry of one line, and to the whole list at most. */
const ENTRY_HEIGHT = 57;
const MAX_LIST_HEIGHT = 304;

/**
 * A field whose value is chosen from a list. The page's form control holds the key of the chosen entry, the field
 * shows its value. The list floats under or over the field; with `canSearch` it stands in the page, and typing leaves
 * only what contains the text.
 *
 * The field does not follow its control: a page that fills its form calls `updateValue`.
 */
@Component({
  selector: 'app-combobox-item',
  imports: [
    FieldButtonComponent,
    FieldControlComponent,
    FieldLineComponent,
    FormFieldComponent,
    KeyValueSelectorComponent,
    ReactiveFormsModule,
  ],
  templateUrl: './combobox-item.component.html',
  styleUrl: './combobox-item.component.css',
  host: {
    '[attr.id]': 'null', // both belong to the text field inside alone
    '[attr.tabindex]': 'null',
    '(document:pointerdown)': 'onPointerDown($event)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ComboboxItemComponent implements OnInit {
  private readonly errorMessageMapper = inject(ErrorMessageMapperService);
  private readonly fieldErrorHelper = inject(FieldErrorHelper);

  readonly control = input.required<FormControl>();
  readonly label = input('');
  readonly id = input<string>();
  readonly keyValueList = input.required<readonly KeyValueEntry[]>();
  readonly canSearch = input(false, { transform: booleanAttribute });
  /** The id of the row with label and field, by which a page finds it. */
  readonly selectorId = input('');
  readonly placeholder = input<string>();
  readonly tabindex = input('0');
  /** Which of several errors is told first. */
  readonly errorOrder = input<readonly string[]>([]);

  protected readonly names = TEXTS.iconNames;
  protected readonly valueField = new FormControl('', { nonNullable: true });
  /** The text of the field as it was last seen. */
  protected readonly lastValue = signal('');
  protected readonly currentSelectionIndex = signal(-1);
  protected readonly selectorExpanded = signal(false);
  protected readonly overlayPosition = signal<'top' | 'bottom'>('bottom');
  protected readonly hasErrors = signal(false);
  protected readonly errorMsg = signal('');

  /** What is left of the list. */
  private readonly found = signal<readonly KeyValueEntry[]>([]);
  protected readonly filteredValueList = computed(() => (this.canSearch() ? this.found() : this.keyValueList()));
  protected readonly hasList = computed(() => this.selectorExpanded() && this.filteredValueList().length > 0);
  protected readonly searchResult = computed(() => {
    if (!this.canSearch() || !this.selectorExpanded()) {
      return '';
    }
    const { hits, nothingFound } = TEXTS.listSearch;
    const count = this.found().length;
    return count ? count + hits : nothingFound;
  });

  protected readonly fieldId = createFieldId(this.id);
  protected readonly listId = computed(() => `${this.fieldId()}-list`);
  private readonly host: HTMLElement = inject(ElementRef).nativeElement;
  private readonly row = viewChild.required<ElementRef<HTMLElement>>('row');
  private readonly field = viewChild.required(FieldControlComponent);

  constructor() {
    this.valueField.valueChanges.pipe(takeUntilDestroyed()).subscribe(text => this.onChange(text));
  }

  ngOnInit(): void {
    this.showText(textOf(this.chosenEntry()));
    this.highlightChosenEntry();
  }

  /** Chooses the entry with this key for the user. A key that no entry has changes nothing. */
  updateValue(key: string): void {
    const entry = this.keyValueList().find(candidate => candidate.key === key);
    if (entry) {
      this.choose(entry);
    }
    this.selectorExpanded.set(false);
  }

  protected valueSelected(entry: KeyValueEntry): void {
    this.control().markAsDirty();
    this.choose(entry);
    this.selectorExpanded.set(false);
  }

  protected openCloseSelector(): void {
    this.field().focus();
    if (this.selectorExpanded()) {
      this.close();
    } else {
      if (this.canSearch() && this.valueField.value === textOf(this.chosenEntry())) {
        this.field().element.select(); // a new search replaces the choice
      }
      this.found.set(this.keyValueList());
      this.highlightChosenEntry();
      this.open();
    }
  }

  protected clear(): void {
    this.field().focus();
    this.valueField.setValue('');
  }

  protected onPointerDown({ target }: Event): void {
    if (this.selectorExpanded() && !this.host.contains(target as Node)) {
      this.close();
    }
  }

  protected onKey(event: KeyboardEvent): void {
    if (this.selectorExpanded() ? this.useKeyInList(event.key) : this.useKeyInField(event.key)) {
      // Escape is not to close the page around the list too, nor Enter to send its form.
      event.preventDefault();
      event.stopPropagation();
    }
  }

  protected onBlur(): void {
    this.selectorExpanded.set(false);
    this.showChoiceAgain();
    this.control().markAsTouched();
    this.handleError();
  }

  private useKeyInField(key: string): boolean {
    const opens = key === 'ArrowDown' || key === 'ArrowUp';
    if (opens) {
      this.openCloseSelector();
    }
    return opens;
  }

  private useKeyInList(key: string): boolean {
    const current = this.currentSelectionIndex();
    const last = this.filteredValueList().length - 1;
    const rows: Record<string, number | undefined> = {
      ArrowDown: Math.min(current + 1, last),
      ArrowUp: current < 0 ? last : Math.max(current - 1, 0),
      Home: Math.min(0, last),
      End: last,
    };
    const row = rows[key];
    if (row !== undefined) {
      this.currentSelectionIndex.set(row);
    } else if (key === 'Escape') {
      this.close();
    } else if (key === 'Enter') {
      this.takeHighlightedEntry();
    } else {
      return false;
    }
    return true;
  }

  private takeHighlightedEntry(): void {
    const entry = this.filteredValueList()[this.currentSelectionIndex()];
    if (entry) {
      this.valueSelected(entry);
    }
  }

  /** The user has typed. */
  private onChange(text: string): void {
    const previous = this.lastValue();
    this.lastValue.set(text);
    this.control().markAsDirty();
    if (!text) {
      this.writeKey('');
    }
    if (this.canSearch()) {
      this.search(text, previous);
    }
    this.highlightChosenEntry();
    if (text && !this.canSearch()) {
      this.highlightEntryThatBeginsWith(text);
    }
    if (text || this.canSearch()) {
      this.open();
    }
  }

  private search(text: string, previous: string): void {
    const found = this.findEntries(text);
    this.found.set(found);
    // Who takes letters away is not to get them back at once.
    const isShortened = previous.startsWith(text);
    const [entry, another] = found;
    if (entry && !another && !isShortened) {
      this.complete(text, entry);
    }
  }

  /** Takes the only entry left. What the user has not typed is selected, so that typing on replaces it. */
  private complete(text: string, entry: KeyValueEntry): void {
    const value = textOf(entry);
    this.writeKey(entry.key);
    this.valueField.setValue(value, { emitEvent: false });
    const end = value.toLowerCase().indexOf(text.toLowerCase()) + text.length;
    this.lastValue.set(value.slice(0, end));
    this.field().element.setSelectionRange(end, value.length);
  }

  private choose(entry: KeyValueEntry): void {
    const text = textOf(entry);
    this.writeKey(text ? entry.key : '');
    this.showText(text);
    this.highlightChosenEntry();
    this.hasErrors.set(this.checkErrors());
  }

  /**
   * The field never keeps a text that is not the choice: a value typed in full is taken, and anything else gives way
   * to the entry that is still chosen.
   */
  private showChoiceAgain(): void {
    const text = this.valueField.value.trim().toLowerCase();
    const chosen = this.chosenEntry();
    if (!this.valueField.value || this.valueField.value === textOf(chosen)) {
      return;
    }
    const typed = text ? [chosen, ...this.keyValueList()].find(candidate => textOf(candidate).toLowerCase() === text) : undefined;
    const entry = typed ?? chosen;
    if (entry) {
      this.choose(entry);
    } else {
      this.showText('');
    }
  }

  /** The page hears of changes alone. */
  private writeKey(key: string): void {
    if (this.control().value !== key) {
      this.control().setValue(key);
    }
  }

  private showText(text: string): void {
    this.valueField.setValue(text, { emitEvent: false });
    this.lastValue.set(text);
  }

  private chosenEntry(): KeyValueEntry | undefined {
    return this.keyValueList().find(({ key }) => key === this.control().value);
  }

  private findEntries(text: string): KeyValueEntry[] {
    return this.keyValueList().filter(entry => textOf(entry).toLowerCase().includes(text.toLowerCase()));
  }

  private highlightChosenEntry(): void {
    this.currentSelectionIndex.set(this.filteredValueList().findIndex(({ key }) => key === this.control().value));
  }

  private highlightEntryThatBeginsWith(text: string): void {
    const index = this.filteredValueList().findIndex(entry => textOf(entry).toLowerCase().startsWith(text.toLowerCase()));
    if (index >= 0) {
      this.currentSelectionIndex.set(index);
    }
  }

  private open(): void {
    if (!this.selectorExpanded()) {
      this.setCorrectPositionOfSelectorOverlay();
      this.selectorExpanded.set(true);
    }
  }

  private close(): void {
    this.selectorExpanded.set(false);
    if (!this.canSearch()) {
      this.hasErrors.set(this.checkErrors());
    }
  }

  /**
   * Over the field only where the list does not fit under it and does fit over it: what lies above the page's scroll
   * area is out of reach.
   */
  private setCorrectPositionOfSelectorOverlay(): void {
    const { top, bottom } = this.row().nativeElement.getBoundingClientRect();
    const highest = this.host.closest('ion-content')?.getBoundingClientRect().top ?? 0;
    const height = Math.min(ENTRY_HEIGHT * this.keyValueList().length, MAX_LIST_HEIGHT);
    this.overlayPosition.set(bottom + height > window.innerHeight && top - height > highest ? 'top' : 'bottom');
  }

  /** Only a missing choice is told here; an empty control that its validators accept has no error. */
  private checkErrors(): boolean {
    const isWrong = !this.control().value && this.control().invalid;
    this.errorMsg.set(isWrong ? this.errorMessageMapper.getErrorMessageFor('validateSelection') : '');
    return isWrong;
  }

  private handleError(): void {
    this.hasErrors.set(this.checkErrors());
    if (this.hasErrors()) {
      this.errorMsg.set(this.fieldErrorHelper.getErrorMessage(this.control(), this.errorOrder()));
    }
  }
}
