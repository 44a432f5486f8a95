import type {OfficeI18n} from '../../ui/console/useOfficeI18n'
import type {CrmImportResult} from './crmOperations'

/** What an import brought, or why it brought nothing. */
export function describeImport(
  {importados: created, actualizados: updated, error, message}: CrmImportResult,
  t: OfficeI18n['t'],
) {
  const count = created + updated
  const detail = updated > 0 ? t('wizard.step3.importDetail', {new: created, updated}) : ''
  return {
    hasChanged: count > 0,
    text:
      count > 0
        ? t('wizard.step3.importSuccess', {count}) + detail
        : error || message || t('wizard.result.noChanges'),
  }
}
