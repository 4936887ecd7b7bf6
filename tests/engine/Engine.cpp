#include "engine/Engine.h"

#include <unistd.h>

#include <filesystem>

void EngineTest::SetUp() {
  folder = testing::TempDir() + "engine-" + std::to_string(getpid());
  std::filesystem::create_directories(folder);
  Log::Lines.Add({this, &EngineTest::OnLine});
  Application::Start({.persistentFolder = folder, .time = time});
}

void EngineTest::TearDown() {
  Application::End();
  Log::Lines.Remove({this, &EngineTest::OnLine});
  std::filesystem::remove_all(folder);
  for (const Line& line : _lines)
    if (line.kind == LogKind::Exception) ADD_FAILURE() << "an error reached a border: " << line.text;
}

void EngineTest::Frames(int count, double seconds) {
  while (count-- > 0) Application::Frame(seconds);
}

bool EngineTest::Logged(std::string_view part) {
  auto has = [part](const Line& line) { return line.text.find(part) != std::string::npos; };
  return std::erase_if(_lines, has) > 0;
}

void EngineTest::OnLine(const std::string& text, const std::string& stack, LogKind kind) {
  _lines.push_back({text + "\n" + stack, kind});
}
