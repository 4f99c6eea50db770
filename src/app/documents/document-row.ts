import type { Sparse } from '../core/back-office/filled';
import { plainText } from '../core/ui/text/plain-text';
import type { TreeNode } from '../core/ui/tree/tree';
import type { FoundDocument } from './doc-forms-search-service';

interface StoredRow {
  ItemType: 'Category' | 'File' | 'FILE' | 'LINK' | 'CUSTOM_MBC_LINK';
  /** May hold markup. */
  ChildName: string;
  /** The rows of a category. */
  Children: StoredRow[];
  CategoryId: string;
  /** "0" for a category of the first level. */
  CategoryMaster: string;
  Cat_AllowUpload: boolean;
  Cat_AllowDragDrop: boolean;
  /** What staff who act for the client may do; documents carry their category's value. */
  Cat_AllowIntFileUploadDragDrop: boolean;
  FormId: string;
  FileName: string;
  FileType: string;
  /** Address of one of the maker's forms. */
  FilePath: string;
  LinkUrl: string;
  PostedBy: string;
  CreatedDate: string;
  publishToEmployee: boolean;
  startDate: string;
  endDate: string;
  notifiedEmployeeDate: string;
  /** "ZIV" for documents of the second store, which can only be read. */
  File_From_Source: 'ZIV';
  /** Of a benefit confirmation statement. */
  confirmationId: string;
}

/** A row of a documents list as it travels: a category, a document, a link or one of the maker's forms. */
export type DocumentTreeRow = Sparse<StoredRow>;

/** Whether the row is a document or link of its category, and has a place in its order. */
export function isDocument(row: DocumentTreeRow): boolean {
  return ['FILE', 'LINK'].includes(row.ItemType?.toUpperCase() ?? '') && !row.File_From_Source;
}

/** As the user reads it; a document without a name is called by its file, else by its number. */
export function nameOf({ ChildName, FileName, FormId, CategoryId }: DocumentTreeRow): string {
  return plainText(ChildName || FileName || FormId || CategoryId);
}

export function toNodes(
  rows: readonly DocumentTreeRow[] | null | undefined,
): TreeNode<DocumentTreeRow>[] {
  return (rows ?? []).map((row) => {
    const isCategory = row.ItemType ? row.ItemType === 'Category' : !!row.Children?.length;
    return {
      key: isCategory ? `CAT_${row.CategoryId}` : `${row.ItemType}_${row.FormId}`,
      text: nameOf(row),
      data: row,
      children: isCategory ? toNodes(row.Children) : undefined,
    };
  });
}

/** The documents and links of one category, wherever it stands. */
export function documentsIn(
  rows: readonly DocumentTreeRow[] | null | undefined,
  category: DocumentTreeRow,
): DocumentTreeRow[] {
  return (rows ?? []).flatMap((row) =>
    row.CategoryId === category.CategoryId
      ? (row.Children ?? []).filter(isDocument)
      : documentsIn(row.Children, category),
  );
}

/** Every row that holds no others. */
export function leaves(rows: readonly DocumentTreeRow[]): DocumentTreeRow[] {
  return rows.flatMap((row) => (row.Children?.length ? leaves(row.Children) : row));
}

/** The maker's forms as the search of the header looks through them. */
export function searchEntries(rows: readonly DocumentTreeRow[]): FoundDocument[] {
  return leaves(rows)
    .filter(({ ItemType }) => ItemType === 'File')
    .map((row) => ({ FormName: nameOf(row), FilePath: row.FilePath ?? '' }));
}
