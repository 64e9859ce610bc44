/*
 * Lets the user choose a PDF through a hidden file field that exists only for one question. The
 * file comes back as a name and an object URL; a cancelled choice or too large a file rejects.
 */
import { Injectable } from '@angular/core';
import { FileSelector, FileSelectorError, SelectedFile } from '../files/file-selector';

@Injectable()
export class BrowserFileSelector extends FileSelector {
  async choose(maximumSize: number): Promise<SelectedFile> {
    const file = await this.askForFile();
    // A file of exactly the maximum size is still accepted.
    if (file.size > maximumSize) {
      throw new FileSelectorError('file_too_large');
    }
    return { name: file.name, url: URL.createObjectURL(file) };
  }

  private askForFile(): Promise<File> {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'application/pdf';
    input.hidden = true;
    // Safari may forget a field outside the page, and the user's choice with it.
    document.body.append(input);
    return new Promise((resolve, reject) => {
      // Serves both events: after a cancelled choice the field holds no file, which leads to the
      // rejection.
      const answer = () => {
        input.remove();
        const file = input.files?.[0];
        return file ? resolve(file) : reject(new FileSelectorError('cancelled'));
      };
      input.addEventListener('change', answer);
      input.addEventListener('cancel', answer);
      input.click();
    });
  }
}
