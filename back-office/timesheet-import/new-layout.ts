import { clientEnvelope } from '../client-users.ts';
import { Refusal, type Operations } from '../operation.ts';
import { importLayouts, layout, type ImportLayout } from './layouts.ts';

export const layoutOperations: Operations = {
  clientPayrollNewTimeSheetLayoutUpdTemplate: clientEnvelope<{
    importDefinition: {
      tsTemplateName: string;
      tsImportDelimiter: ImportLayout['delimiter'];
      tsImportSalariedEmployee: boolean;
      tsImportStartRowNumber: number;
    };
    importLayout: { position: number; selectedValue: string; payCode?: string }[];
  }>(({ input: { importDefinition, importLayout }, world, client }) => {
    const layouts = importLayouts(world, client);
    const name = importDefinition.tsTemplateName.trim();
    const code = name.toUpperCase().replace(/[^A-Z0-9]+/g, '');
    if (!code) throw new Refusal('Please give the layout a name with letters or digits.');
    if (layouts.some((other) => other.code === code)) {
      throw new Refusal(`There is already an import layout "${code}".`);
    }
    const columns = importLayout
      .toSorted((a, b) => a.position - b.position)
      .map(({ selectedValue, payCode }) => ({ field: selectedValue.toUpperCase(), payCode }));
    layouts.push({
      ...layout(code, name, importDefinition.tsImportDelimiter, columns),
      firstRow: importDefinition.tsImportStartRowNumber,
      takesSalaried: importDefinition.tsImportSalariedEmployee,
    });
    return {
      recordUpdateStatus: [`The time sheet import layout ${code} was created.`],
      timeSheetImportLayoutStatus: [{ importFileLayout: code, importFileLayoutDescription: name }],
    };
  }),
};
