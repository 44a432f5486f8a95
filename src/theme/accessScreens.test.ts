/*
 * Checks what the offline, geofence and maintenance screens show for a given theme, and what is
 * kept when their settings are saved. The resolving tests hand over small themes, with the
 * settings as an object or as JSON text; the saving tests look at the JSON that comes out.
 */
import {parseAccessScreensJson, resolveAccessScreen, serializeAccessScreensJson} from './accessScreens'
import {resolveMaintenanceScreen, serializeNotificationsConfigJson} from './notificationsConfig'

// Each row lists just the fields it is about, since `toMatchObject` ignores the others. In the
// second row `eeeeee` gets its sign, and the theme's white text gives way to a dark one on that
// light background. In the third `claro` can't be read as a colour, so the text colour is chosen
// as if none had been set.
test.each([
  [
    'an empty theme',
    {},
    {
      title: 'Sin conexión',
      icon: 'cloud-offline-outline',
      imageUrl: null,
      backgroundColor: '#000000',
      textColor: '#FFFFFF',
    },
  ],
  [
    'own colours, the text following the background',
    {accessScreens: {inheritThemeColors: false, offlineBgColor: 'eeeeee'}, textColor: '#ffffff'},
    {backgroundColor: '#eeeeee', textColor: '#0F172A'},
  ],
  [
    'own colours that no view can draw',
    {accessScreens: {inheritThemeColors: false, offlineBgColor: 'rgba(1,2,3,1)', offlineTextColor: 'claro'}},
    {backgroundColor: 'rgba(1,2,3,1)', textColor: '#FFFFFF'},
  ],
  [
    'inherited colours hide the own ones',
    {accessScreens: {offlineBgColor: '#eeeeee'}, primaryColor: '#123456'},
    {backgroundColor: '#123456'},
  ],
  [
    'the theme logo on request',
    {accessScreensJson: '{"offlineUseThemeLogo":true}', logoUrl: 'l'},
    {imageUrl: 'l'},
  ],
  [
    'no theme logo without it',
    {accessScreensJson: '{"offlineUseThemeLogo":"yes"}', logoUrl: 'l'},
    {imageUrl: null},
  ],
  [
    'an own image first',
    {accessScreens: {offlineUseThemeLogo: true, offlineImageUrl: 'o'}, logoUrl: 'l'},
    {imageUrl: 'o'},
  ],
])('offline screen: %s', (_, theme, screen) =>
  expect(resolveAccessScreen(theme, 'offline')).toMatchObject(screen),
)

// Nothing switches inheritance off here, so the geofence's own `#fff` is ignored and the primary
// colour shows.
test('the geofence screen has its own texts and the shared background', () => {
  const accessScreens = {geofenceTitle: 'Fuera de zona', geofenceBgColor: '#fff'}
  expect(resolveAccessScreen({accessScreens, primaryColor: '#123456'}, 'geofence')).toMatchObject({
    title: 'Fuera de zona',
    icon: 'location-outline',
    backgroundColor: '#123456',
  })
})

test('an emptied title is saved as null and reads as the default again', () => {
  const json = serializeAccessScreensJson({
    ...parseAccessScreensJson(null),
    offlineTitle: ' ',
    geofenceMessage: 'm'.repeat(700),
  })
  // The blank title and the colour never set are both written as null, and the 700 characters are
  // cut to the limit of 600.
  expect(JSON.parse(json)).toMatchObject({
    offlineTitle: null,
    offlineBgColor: null,
    geofenceMessage: 'm'.repeat(600),
  })
  // Null reads as the default, so saving and loading can't leave the screen without a title.
  expect(parseAccessScreensJson(json).offlineTitle).toBe('Sin conexión')
})

// Maintenance differs from the access screens in two ways: its inherited background is the
// secondary colour, not the primary, and the theme logo shows unless the setting is false.
test.each([
  [
    'an empty theme',
    {},
    {title: 'En mantenimiento', icon: 'construct-outline', backgroundColor: '#121826', textColor: '#FFFFFF'},
  ],
  ['the theme logo, unless it is switched off', {logoUrl: 'l'}, {imageUrl: 'l'}],
  [
    'switched off',
    {logoUrl: 'l', notificationsConfigJson: '{"maintenanceUseThemeLogo":false}'},
    {imageUrl: null},
  ],
  [
    'an own text colour without a background',
    {
      notificationsConfig: {inheritThemeColors: false, maintenanceTextColor: '#abc'},
      secondaryColor: '#0A0A0A',
    },
    {backgroundColor: '#0A0A0A', textColor: '#abc'},
  ],
])('maintenance screen: %s', (_, theme, screen) =>
  expect(resolveMaintenanceScreen(theme)).toMatchObject(screen),
)

// 1300 characters are cut to 1200, against 600 for an access message.
test('a maintenance message may be twice as long', () => {
  const json = serializeNotificationsConfigJson({maintenanceMessage: 'm'.repeat(1300)})
  expect(JSON.parse(json).maintenanceMessage).toHaveLength(1200)
})
