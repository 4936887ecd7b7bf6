#pragma once

/// Runs a function between two looks at the clock, for a debugger to read.
class FuncSampler {
 public:
  static void TestFunc(const std::string& sampleName, Callback<void()> testFunc);
};
