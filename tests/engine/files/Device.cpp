#include "engine/files/Device.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/files/Scratch.h"

namespace {

TEST(Device, DeviceIdIsStablePerProduct) {
  DeviceFacts before = Device::Facts();
  Device::SetProduct("Garden", "com.example.garden", "1.2.3");
  std::string id = Device::Facts().Id;
  Device::SetProduct("Kitchen", "com.example.kitchen", "1.2.3");
  EXPECT_NE(Device::Facts().Id, id);
  Device::SetProduct("Garden", "com.example.garden", "1.3.0");
  EXPECT_EQ(Device::Facts().Id, id);
  EXPECT_EQ(id.size(), 32u);
  Device::SetFacts(before);
}

TEST(Device, DeviceReportsSystemInformation) {
  const DeviceFacts& facts = Device::Facts();
  for (auto& text : {facts.OperatingSystem, facts.Name, facts.Model, facts.Type, facts.Processor}) EXPECT_NE(text, "");
  EXPECT_EQ(facts.Language.size(), 2u);
  EXPECT_GT(facts.ProcessorCount, 0);
  EXPECT_GT(Device::FreeMemoryMb(), 0);
  EXPECT_LT(Device::FreeMemoryMb(), facts.MemoryMb);

  int before = Device::ProcessMemoryMb();
  std::vector<char> much(64 << 20, 1);
  EXPECT_NEAR(Device::ProcessMemoryMb() - before, 64, 16) << int(much.back());
}

TEST(Device, ClipboardTakesText) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
  Device::SetClipboard("سلام");
  char* held = SDL_GetClipboardText();
  EXPECT_STREQ(held, "سلام");
  SDL_free(held);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

using NamelessDevice = Scratch;

TEST_F(NamelessDevice, GeneratedDeviceIdIsStableAndUnique) {
  const std::string made = Device::GetOrCreateRandomId();
  EXPECT_EQ(Device::GetOrCreateRandomId(), made);
  Paths::Set(Folder + "/another device");
  EXPECT_NE(Device::GetOrCreateRandomId(), made);
}

using DeviceHandler = Scratch;

/// Replaces the system's xdg-open with a script that writes its arguments to a file.
TEST_F(DeviceHandler, OnlyWebAndStoreLinksOpenWithoutShell) {
  std::filesystem::path folder = Folder, said = folder / "said";
  std::ofstream(folder / "xdg-open") << "#!/bin/sh\nprintf '%s\\n' \"$@\" > " << said << ".new\nmv " << said << ".new "
                                     << said << "\n";
  std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
  std::string path = getenv("PATH");
  setenv("PATH", (folder.string() + ":" + path).c_str(), 1);

  for (std::string refused : {"file:///etc/passwd", "javascript:alert(1)", "--version", "/bin/sh", ""})
    EXPECT_FALSE(Device::OpenUrl(refused)) << refused;
  EXPECT_FALSE(std::filesystem::exists(said));

  for (std::string url : {"https://example.com/?a=$(id)&b=`id`;c", "market://details?id=com.example.garden"}) {
    EXPECT_TRUE(Device::OpenUrl(url));
    for (int wait = 0; wait < 1000 && !std::filesystem::exists(said); ++wait)
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    std::string got;
    std::getline(std::ifstream(said), got);
    EXPECT_EQ(got, url);
    std::filesystem::remove(said);
  }
  setenv("PATH", path.c_str(), 1);
}

}  // namespace
