import type { ScannerKitConfig } from '../../core/config/scanner-kit-config';
import type { Demands } from './border/grade';
import type { PackedPage } from './formats/tiff';
import { Corners, WHOLE_PHOTO } from './image/picture';
import { PageStore, StoredPage } from './page-store';
import { scanFailure } from './scan-failure';
import type { PictureSettings, ScanOperations, Sight } from './scan-operations';
import type { ScannedCode, ScannerPage } from './scanner-kit';

const pictures = ['original', 'document', 'preview'] as const;
type PictureName = (typeof pictures)[number];

/** The pages that the kit keeps, with all that can be done to them. The kit's screens work on it too. */
export class ScannedPages {
  /** References made in this run: a browser forgets them when the page is left. */
  private readonly references = new Map<string, Record<PictureName, string>>();
  private settings?: PictureSettings;
  private demands?: Demands;

  constructor(
    private readonly operations: ScanOperations,
    private readonly store: PageStore,
  ) {}

  configure({ storageImageQuality, documentScannerConfiguration }: ScannerKitConfig): void {
    const limit = documentScannerConfiguration.documentImageSizeLimit;
    this.settings = { limit, jpegQuality: storageImageQuality / 100 };
    this.demands = { ...documentScannerConfiguration, wishedSize: limit };
  }

  /** Looks at a photo or at a frame of the running camera. */
  look(picture: Blob | ImageBitmap): Promise<Sight> {
    return this.operations.look(picture, given(this.demands));
  }

  readCodes(picture: Blob | ImageBitmap): Promise<ScannedCode[]> {
    return this.operations.readCodes(picture);
  }

  /** Keeps a photo as a new page, cropped to what was found on it. */
  async add(photo: Blob): Promise<ScannerPage> {
    const { corners = WHOLE_PHOTO, detectionResult } = await this.look(photo);
    const straight = await this.operations.straighten(photo, corners, given(this.settings));
    return this.keep({ pageId: crypto.randomUUID(), original: photo, corners, detectionResult, ...straight });
  }

  async cornersOf(page: ScannerPage): Promise<Corners> {
    return (await this.load(page.pageId)).corners;
  }

  /** Crops a page anew. The first corner becomes the upper left one, so the page is turned by the corners' order. */
  async crop(page: ScannerPage, corners: Corners): Promise<ScannerPage> {
    const { packed: _former, ...stored } = await this.load(page.pageId);
    return this.keep({ ...stored, corners, ...(await this.operations.straighten(stored.original, corners, given(this.settings))) });
  }

  async toBlackAndWhite(page: ScannerPage): Promise<ScannerPage> {
    return this.keep(await this.pack(await this.load(page.pageId)));
  }

  async remove({ pageId }: Pick<ScannerPage, 'pageId'>): Promise<void> {
    await this.store.remove(pageId);
    this.forgetReferences(pageId);
  }

  async removeUnused(findUsed: () => Promise<Set<string>>): Promise<void> {
    const kept = await this.store.pageIds();
    const used = await findUsed();
    await Promise.all(kept.filter(pageId => !used.has(pageId)).map(pageId => this.remove({ pageId })));
  }

  /** The page with references that work in this run. A page that is no longer kept stays as it is. */
  async refresh(page: ScannerPage): Promise<ScannerPage> {
    const references = this.references.get(page.pageId);
    if (references) return { ...page, ...toUris(references) };
    const stored = await this.store.get(page.pageId);
    return stored ? { ...page, ...toUris(this.refer(stored)) } : page;
  }

  /** The picture behind a reference, also behind one of an earlier run. */
  async picture(uri: string): Promise<Blob> {
    const place = placeOf(uri);
    return place ? (await this.load(place.pageId))[place.name] : (await fetch(uri)).blob();
  }

  /** The picture in black and white, packed for a file. */
  async packed(uri: string): Promise<PackedPage> {
    const place = placeOf(uri);
    if (!place) return (await this.operations.toBlackAndWhite(await this.picture(uri), WHOLE_PHOTO, given(this.settings))).packed;
    const stored = await this.load(place.pageId);
    return stored.packed ?? (await this.pack(stored)).packed;
  }

  writePdf(pages: PackedPage[]): Promise<Uint8Array> {
    return this.operations.writePdf(pages);
  }

  private async load(pageId: string): Promise<StoredPage> {
    const stored = await this.store.get(pageId);
    if (!stored) throw scanFailure(`The page ${pageId} is no longer kept`);
    return stored;
  }

  private async pack(stored: StoredPage) {
    return { ...stored, ...(await this.operations.toBlackAndWhite(stored.original, stored.corners, given(this.settings))) };
  }

  private async keep(stored: StoredPage): Promise<ScannerPage> {
    await this.store.set(stored);
    this.forgetReferences(stored.pageId);
    return { pageId: stored.pageId, ...toUris(this.refer(stored)), detectionResult: stored.detectionResult };
  }

  private refer(stored: StoredPage): Record<PictureName, string> {
    const refer = (name: PictureName) => `${URL.createObjectURL(stored[name])}#${stored.pageId}.${name}`;
    const references = { original: refer('original'), document: refer('document'), preview: refer('preview') };
    this.references.set(stored.pageId, references);
    return references;
  }

  private forgetReferences(pageId: string): void {
    Object.values(this.references.get(pageId) ?? {}).forEach(uri => URL.revokeObjectURL(uri.split('#')[0]!));
    this.references.delete(pageId);
  }
}

const toUris = ({ original, document, preview }: Record<PictureName, string>) => ({
  originalImageFileUri: original,
  documentImageFileUri: document,
  documentPreviewImageFileUri: preview,
});

/** The page and picture that a reference names behind its "#". */
function placeOf(uri: string): { pageId: string; name: PictureName } | undefined {
  const [, pageId, name] = /^blob:.*#([\w-]+)\.(\w+)$/.exec(uri) ?? [];
  return pageId && pictures.includes(name as PictureName) ? { pageId, name: name as PictureName } : undefined;
}

function given<Value>(value: Value | undefined): Value {
  if (value === undefined) throw new Error('The scanner kit is not initialised');
  return value;
}
