/** Before Jest's own reporter: what passing tests print hides the failures. One file alone still prints all. */
module.exports = class {
  onTestResult(_, result) {
    if (!result.numFailingTests && !result.testExecError) result.console = undefined
  }
}
