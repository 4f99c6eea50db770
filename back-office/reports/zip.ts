/*
 * Packs texts into one uncompressed ZIP archive in memory: the entries first, then a directory
 * that points back to each entry, then an end record that points to the directory.
 */
import { crc32 } from 'node:zlib';

/** An archive of texts, stored as they are. */
export function zip(files: { name: string; text: string }[]): Buffer {
  const entries: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const file of files) {
    const name = Buffer.from(file.name);
    // Sizes and checksum count these UTF-8 bytes, not characters.
    const content = Buffer.from(file.text);
    // What both headers say: version 2.0, names in UTF-8, not compressed, 1 January 1980.
    const facts = Buffer.alloc(26);
    facts.writeUInt16LE(20, 0);
    facts.writeUInt16LE(0x0800, 2);
    facts.writeUInt16LE(0x21, 8);
    facts.writeUInt32LE(crc32(content), 10);
    facts.writeUInt32LE(content.length, 14);
    facts.writeUInt32LE(content.length, 18);
    facts.writeUInt16LE(name.length, 22);
    // Only the directory has these fields; all but the entry's offset stay zero.
    const start = Buffer.alloc(14);
    start.writeUInt32LE(offset, 10);
    directory.push(Buffer.from('PK\x01\x02\x14\x00', 'latin1'), facts, start, name);
    const entry = [Buffer.from('PK\x03\x04', 'latin1'), facts, name, content];
    entries.push(...entry);
    // A 5-byte name with 10 bytes of content takes 4 + 26 + 5 + 10 = 45 bytes, so the next entry
    // starts at 45.
    offset += entry.reduce((length, part) => length + part.length, 0);
  }
  const end = Buffer.alloc(22);
  end.write('PK\x05\x06', 'latin1');
  end.writeUInt16LE(files.length, 8);
  end.writeUInt16LE(files.length, 10);
  end.writeUInt32LE(
    directory.reduce((length, part) => length + part.length, 0),
    12,
  );
  end.writeUInt32LE(offset, 16);
  return Buffer.concat([...entries, ...directory, end]);
}
