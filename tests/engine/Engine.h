#pragma once
#include <gtest/gtest.h>

/// Base of tests that need a running engine. Time only moves with Frames(), and all files are in a new temporary
/// folder. A test fails if the log contains an uncaught exception, unless the test has called TakeLogged() with a part
/// of its text.
class EngineTest : public testing::Test {
 protected:
  EngineTest();
  void SetUp() override;
  void TearDown() override;

  void Frames(int count = 1, double seconds = 1.0 / 60);
  /// Runs frames until the operation is done, for example a job on a worker thread.
  void FramesUntil(const Awaitable& work);
  /// Returns true if a logged line contains this text, and removes these lines from the record.
  bool TakeLogged(std::string_view part);

  /// Returns how many memory allocations this thread makes during `work`. Code that runs in every frame must make none.
  static int Allocations(const std::function<void()>& work);

  std::shared_ptr<SteppedTime> time = std::make_shared<SteppedTime>();
  std::string folder;

 private:
  void OnLine(const std::string& text, const std::string& stack, LogKind kind);
  struct Line {
    std::string text;
    LogKind kind;
  };
  std::vector<Line> _lines;
};
