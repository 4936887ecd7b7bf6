#pragma once

/// Measures how long a function takes. The result can only be read in a debugger.
class FuncSampler {
 public:
  static void TestFunc(const std::string& sampleName, Callback<void()> testFunc);
};
