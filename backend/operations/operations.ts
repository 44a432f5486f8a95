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

/** Answers of the schema's operations. One that is missing here answers that it isn't built yet. */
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
