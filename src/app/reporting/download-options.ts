import type { DownloadOption } from './export/report';

/** The download menu of every report. "Text Only" gives the same file as the entry above it. */
export const downloadOptions: readonly DownloadOption[] = [
  { id: 'DownloadPDF', name: 'Download PDF', bookType: 'pdf', extension: '.pdf' },
  { id: 'DownloadXLS', name: 'Download XLS', bookType: 'biff8', extension: '.xls' },
  { id: 'DownloadXLSX', name: 'Download XLSX', bookType: 'xlsx', extension: '.xlsx' },
  {
    id: 'DownloadXLSXTextOnly',
    name: 'Download XLSX (Text Only)',
    bookType: 'xlsx',
    extension: '.xlsx',
  },
  { id: 'DownloadCSV', name: 'Download CSV', bookType: 'csv', extension: '.csv' },
];
