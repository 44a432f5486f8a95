/*
 * Checks that a touch's share of the track is rounded to the step and held within the range.
 */
import {getSliderValue} from './VolumeStyleSlider'

test.each([
  [0.5, {min: 24, max: 400, step: 2}, 212],
  [1.4, {min: 24, max: 400, step: 2}, 400],
  [0.1, {min: 30, max: 120, step: 2}, 40],
  [0.33, {min: 0, max: 1, step: 0}, 0.33],
  [0.3, {min: 0, max: 1, step: 0.1}, 0.3],
])('a touch at %d of %j gives %d', (ratio, range, value) => expect(getSliderValue(ratio, range)).toBe(value))
