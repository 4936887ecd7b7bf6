#include "engine/Engine.h"

#include <cstdlib>
#include <filesystem>

#include "Allocations.h"
#include "engine/Patience.h"
#include "engine/draw/Display.h"
#include "engine/files/Device.h"

namespace {

/// The real device's facts, such as its model and language. They are read before any test runs, because tests that
/// start the whole game change them.
const DeviceFacts Own = Device::Facts();

}  // namespace

/// Restores the screen size and the device's facts, which earlier tests may have changed. This can't wait for SetUp():
/// fixtures with a Window member set their own size before that.
EngineTest::EngineTest() {
  Display::SetSize(1920, 1080);
  Device::SetFacts(Own);
}

void EngineTest::SetUp() {
  folder = testing::TempDir() + "engine-XXXXXX";
  ASSERT_TRUE(mkdtemp(folder.data()));
  Log::Lines.Add({this, &EngineTest::OnLine});
  Application::Start({.persistentFolder = folder + "/data", .packageFolder = folder + "/package", .time = time});
}

void EngineTest::TearDown() {
  Application::End();
  Log::Lines.Remove({this, &EngineTest::OnLine});
  std::filesystem::remove_all(folder);
  for (const Line& line : _lines)
    if (line.kind == LogKind::Exception) ADD_FAILURE() << "uncaught exception: " << line.text;
}

void EngineTest::Frames(int count, double seconds) {
  while (count-- > 0) Application::Frame(seconds);
}

void EngineTest::FramesUntil(const Awaitable& work) {
  ASSERT_TRUE(StepUntil([&] { return work.Done(); }, [this] { Frames(); }));
}

bool EngineTest::TakeLogged(std::string_view part) {
  auto has = [part](const Line& line) { return line.text.find(part) != std::string::npos; };
  return std::erase_if(_lines, has) > 0;
}

int EngineTest::Allocations(const std::function<void()>& work) {
  const int64_t before = ::Allocations();
  work();
  return static_cast<int>(::Allocations() - before);
}

void EngineTest::OnLine(const std::string& text, const std::string& stack, LogKind kind) {
  _lines.push_back({text + "\n" + stack, kind});
}
