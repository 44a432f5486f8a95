import {readPageAddress} from '../platform/pageAddress'
import {asCatalogHttpImageUrl, pickCatalogEntryPosterUrl, proxyCatalogImageUrl} from './catalogImageUrls'
import {pickFirstHttpUrl} from './entryPictures'

jest.mock('../config/buildSettings', () => ({
  readBuildSetting: (name: string) => (name === 'TMDB_IMAGE_BASE' ? 'https://image.meta.example' : ''),
}))
jest.mock('../platform/pageAddress', () => ({readPageAddress: jest.fn(() => null)}))

test.each([
  ['https://any.example/a.WEBP?x=1', true],
  ['https://any.example/page', false],
  ['https://image.meta.example/t/p/w500/abc', true],
  ['https://image.meta.example/t/p/w300_and_h450_bestv2/', false],
  ['https://image.meta.example/t/p/w300_and_h450_bestv2/abc.jpg', true],
  ['img/a.png', false],
])('%s shows a picture: %s', (url, isImage) => expect(asCatalogHttpImageUrl(url)).toBe(isImage ? url : ''))

test('picks a real picture before a logo that may be one', () => {
  const logoUrl = 'http://a.example/logo'
  expect(pickCatalogEntryPosterUrl({coverUrl: 'http://a/page', poster: 'http://a/b.jpg', logoUrl})).toBe(
    'http://a/b.jpg',
  )
  expect(pickCatalogEntryPosterUrl({coverUrl: 'http://a/page', logoUrl})).toBe(logoUrl)
  expect(pickCatalogEntryPosterUrl(null)).toBe('')
})

test('a cover needs no file extension, but a folder of the metadata service’s pictures is none', () => {
  const coverUrl = 'https://image.meta.example/t/p/w600_and_h900_bestv2/'
  expect(pickFirstHttpUrl({coverUrl, logoUrl: 'https://a.example/cover?id=1'})).toBe(
    'https://a.example/cover?id=1',
  )
  expect(pickFirstHttpUrl({coverUrl})).toBe('')
  expect(pickFirstHttpUrl({coverUrl: `${coverUrl}abc`})).toBe(`${coverUrl}abc`)
})

test('brings plain http pictures through the backend on an https page only', () => {
  const url = 'http://a.example/b.png'
  expect(proxyCatalogImageUrl(url, 'https://api.example/')).toBe(url)
  jest.mocked(readPageAddress).mockReturnValue({protocol: 'https:'} as ReturnType<typeof readPageAddress>)
  const encoded = encodeURIComponent(url)
  expect(proxyCatalogImageUrl(url, 'https://api.example/')).toBe(
    `https://api.example/stream?url=${encoded}&ref=${encoded}`,
  )
  expect(proxyCatalogImageUrl(url)).toBe('')
  expect(proxyCatalogImageUrl('https://a.example/b.png')).toBe('https://a.example/b.png')
})
