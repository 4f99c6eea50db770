import { Refusal } from '../operation.ts';

/** A category with what it holds, in the order in which it is shown. */
export interface Category {
  id: string;
  name: string;
  /** Who may add documents, beside our staff: client users, or the employee too. */
  takes?: 'nothing' | 'all';
  categories: Category[];
  documents: StoredDocument[];
}

export interface StoredDocument {
  id: string;
  name: string;
  /** What a download gives: the very bytes that were uploaded. */
  file?: File;
  linkUrl?: string;
  postedBy: string;
  createdDate: string;
  isPublished: boolean;
  startDate: string;
  endDate: string;
  notifiedDate: string;
}

/** The documents of one owner: a company, or an employee. */
export class Shelf {
  readonly categories: Category[];

  constructor(categories: Category[]) {
    this.categories = categories;
  }

  category(id: string): Category {
    const category = this.all().find((category) => category.id === id);
    if (!category) throw new Refusal('There is no such category.');
    return category;
  }

  find(id: string): StoredDocument {
    const found = this.documents().find((document) => document.id === id);
    if (!found) throw new Refusal('There is no such document.');
    return found;
  }

  remove(id: string): void {
    this.find(id);
    for (const category of this.all()) {
      category.documents = category.documents.filter((document) => document.id !== id);
    }
  }

  /** Puts the documents into a category, in this order; some may come from another one. */
  arrange(categoryId: string, ids: string[]): void {
    const category = this.category(categoryId);
    const documents = ids.map((id) => this.find(id));
    for (const id of ids) this.remove(id);
    category.documents = [...documents, ...category.documents];
  }

  private all(categories = this.categories): Category[] {
    return categories.flatMap((category) => [category, ...this.all(category.categories)]);
  }

  private documents(): StoredDocument[] {
    return this.all().flatMap(({ documents }) => documents);
  }
}
