import {loadPlayerCode} from './loadPlayerCode'

test('code that doesn’t arrive is a failure of the network, and comes the next time', async () => {
  const fetchCode = jest
    .fn()
    .mockRejectedValueOnce(new Error('Loading module /hls.js failed.'))
    .mockResolvedValue('player')
  const load = loadPlayerCode<string>(fetchCode)
  await expect(load()).rejects.toThrow('Failed to connect')
  expect(await Promise.all([load(), load()])).toEqual(['player', 'player'])
  expect(fetchCode).toHaveBeenCalledTimes(2)
})
