import { randomUUID } from 'node:crypto';
import { addDays, dayText } from '../dates.ts';
import { pdf } from '../pdf.ts';
import { Shelf, type Category, type StoredDocument } from './shelf.ts';

export function newDocument(values: Partial<StoredDocument>): StoredDocument {
  return {
    id: randomUUID(),
    name: '',
    postedBy: '',
    createdDate: '',
    isPublished: false,
    startDate: '',
    endDate: '',
    notifiedDate: '',
    ...values,
  };
}

export async function pdfFile(name: string): Promise<File> {
  const bytes = Buffer.from(await pdf([name]), 'base64');
  return new File([bytes], `${name}.pdf`, { type: 'application/pdf' });
}

/** A document that was filed some days ago, published at once when it was published at all. */
async function filed(today: Date, name: string, daysAgo: number, isPublished = false) {
  const day = dayText(addDays(today, -daysAgo));
  return newDocument({
    name,
    file: await pdfFile(name),
    postedBy: 'Client, Clara',
    createdDate: day,
    isPublished,
    startDate: isPublished ? day : '',
  });
}

function category(
  id: number,
  name: string,
  documents: StoredDocument[] = [],
  categories: Category[] = [],
): Category {
  return { id: String(id), name, documents, categories };
}

export async function companyShelf(today: Date): Promise<Shelf> {
  return new Shelf([
    category(
      100,
      'POLICIES',
      [
        await filed(today, 'Employee Handbook', 40, true),
        await filed(today, 'Travel Policy', 25, true),
        newDocument({
          name: 'Workplace Safety Guide',
          linkUrl: 'https://www.osha.gov/workers',
          postedBy: 'Client, Clara',
          createdDate: dayText(addDays(today, -12)),
          isPublished: true,
          startDate: dayText(addDays(today, -12)),
        }),
      ],
      [category(101, 'STATE SUPPLEMENTS', [await filed(today, 'Arizona Supplement', 30)])],
    ),
    category(110, 'FORMS', [
      await filed(today, 'Expense Report', 18, true),
      await filed(today, 'Vacation Request', 18, true),
    ]),
    {
      ...category(120, 'SERVICE AGREEMENT', [await filed(today, 'Agreement', 400)]),
      takes: 'nothing',
    },
  ]);
}

export async function employeeShelf(today: Date): Promise<Shelf> {
  return new Shelf([
    category(
      200,
      'NEW HIRE',
      [await filed(today, 'Offer Letter', 200, true)],
      [category(201, 'OTHER', [await filed(today, 'Equipment Receipt', 190)])],
    ),
    category(210, 'BENEFITS', [await filed(today, 'Enrollment Summary', 90, true)]),
    category(220, 'PERFORMANCE', [await filed(today, 'Annual Review', 60)]),
    { ...category(230, 'CERTIFICATES'), takes: 'all' },
  ]);
}
