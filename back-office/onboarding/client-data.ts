import type { Client } from '../model.ts';
import { keepEach } from '../world.ts';
import { sampleData } from './sample-data.ts';
import type { SectionName } from './sections.ts';

export type Row = Record<string, string>;

/** What a section holds: its record, and its lists by the names under which they are read. */
export interface Stored {
  record: Row;
  lists: Record<string, Row[]>;
}

export interface ClientData {
  /** "", "INPROCESS" or "COMPLETE" */
  status: string;
  sections: Partial<Record<SectionName, Stored>>;
}

/** What a new client has entered. */
export const clientData = keepEach((_world, client: Client): ClientData => sampleData(client));
