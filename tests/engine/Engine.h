#pragma once
#include <gtest/gtest.h>

/// Runs the application on a time of its own, with an empty folder for data and package. An error that reaches a
/// border fails the test, unless the test asks for its line.
class EngineTest : public testing::Test {
 protected:
  EngineTest();
  void SetUp() override;
  void TearDown() override;

  void Frames(int count = 1, double seconds = 1.0 / 60);
  /// Steps frames until something that workers do is done.
  void FramesUntil(const Operation& operation);
  /// Whether a line with this text has been logged since it was last asked for.
  bool Logged(std::string_view part);

  /// How often this thread takes memory meanwhile. What runs every frame must not.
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
