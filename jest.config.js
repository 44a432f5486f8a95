// Who sets it to "production" would get React without what tests need.
process.env.NODE_ENV = 'test'

module.exports = {
  preset: 'jest-expo/android',
  testMatch: ['<rootDir>/{src,backend,scripts,bench}/**/*.test.{ts,tsx}'],
  setupFiles: ['<rootDir>/jest.setup.ts'],
  reporters: ['<rootDir>/scripts/quietPasses.cjs', 'default'],
  // A busy machine is no fault; this only ends a test that hangs.
  testTimeout: 60_000,
}
