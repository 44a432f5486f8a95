import {accessOperations} from './access'
import {crmOperations} from './crm'
import {customerOperations} from './customers'
import {developerOperations} from './developer'
import {homeOperations} from './home'
import {loginOperations} from './logins'
import {monitoringOperations} from './monitoring'
import {noticeOperations} from './notices'
import {panelOperations} from './panel'
import {screenOperations} from './screens'
import {serviceOperations} from './services'
import {viewerOperations} from './viewer'

/** The answers of the schema's operations, all of them. */
export const operations = {
  ...homeOperations,
  ...accessOperations,
  ...screenOperations,
  ...viewerOperations,
  ...panelOperations,
  ...noticeOperations,
  ...monitoringOperations,
  ...customerOperations,
  ...loginOperations,
  ...serviceOperations,
  ...crmOperations,
  ...developerOperations,
}
