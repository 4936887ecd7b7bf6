/*
 * Checks which log lines reach listeners, when and on which thread. The log's switch and minimum
 * kind are shared by all tests, so each test that changes them sets them back.
 */
#include "engine/core/Log.h"

#include "engine/Engine.h"
#include "engine/core/MemoryGuard.h"

namespace {

class LogTest : public EngineTest {
 public:
  void Echo(const std::string& text, const std::string&, LogKind) {
    ++heard;
    // Logs from inside a listener. This line must not be sent to listeners again, or Echo() would
    // call itself without end.
    Log::Info("heard {}", text);
  }
  int heard = 0;
};

TEST_F(LogTest, SendsLinesOnceAndOnTheMainThread) {
  Log::Lines.Add({this, &LogTest::Echo});
  Log::Info("{a text in braces}");
  EXPECT_EQ(heard, 1);
  Thread("writer", [] { Log::Warning("{}: {}", "عمارت", 3); }).Join();
  // The other thread's line waits for the next frame, even though the thread has already finished.
  EXPECT_EQ(heard, 1);
  Frames(1);
  EXPECT_EQ(heard, 2);
  Log::Lines.Remove({this, &LogTest::Echo});
  EXPECT_TRUE(TakeLogged("{a text in braces}"));
  EXPECT_TRUE(TakeLogged("عمارت: 3"));
  EXPECT_FALSE(TakeLogged("heard"));
}

TEST_F(LogTest, MemoryWarningsAreSentWhileLogIsOff) {
  int notices = 0;
  Callback<void()> notice = [&notices] { ++notices; };
  Application::LowMemory.Add(notice);
  Log::Switch(false);
  MemoryGuard guard;
  // Of a limit of 1000, the values up to 510 give one notice, 440 is 44% and allows another, and
  // the last three give the second.
  for (int used : {400, 500, 480, 510, 440, 500, 700, 800}) guard.CheckUsage(used, 1000);
  Log::Switch(true);
  Application::LowMemory.Remove(notice);
  EXPECT_EQ(notices, 2);  // the second notice only comes after memory use has dropped below 45%
  EXPECT_TRUE(TakeLogged("Overflow in memory allocator"));
}

TEST_F(LogTest, LinesBelowMinimumKindAreDropped) {
  Log::SetMinimumKind(LogKind::Error);
  Log::Warning("less");
  Log::Error("enough");
  Log::SetMinimumKind(LogKind::Info);
  EXPECT_FALSE(TakeLogged("less"));
  EXPECT_TRUE(TakeLogged("enough"));
}

TEST_F(LogTest, DisabledLogFormatsNothing) {
  Log::Switch(false);
  // The text is too long for a string's inner buffer, so formatting it would show up as an
  // allocation.
  int allocations = Allocations([] { Log::Info("{} {}", 12345678, "a text long enough to need memory of its own"); });
  Log::Error("unheard");
  Log::Switch(true);
  EXPECT_EQ(allocations, 0);
  EXPECT_FALSE(TakeLogged("unheard"));
}

}  // namespace
