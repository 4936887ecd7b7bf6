#pragma once
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <string>

#include "engine/Patience.h"
#include "engine/core/Application.h"
#include "engine/core/time/Task.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/files/assets/Resources.h"

/// A test in a new temporary folder. "data" is for what the game stores, "package" for the files that are shipped with
/// it.
class Scratch : public testing::Test {
 protected:
  Scratch() {
    std::string pattern = testing::TempDir() + "/tessel-XXXXXX";
    Folder = mkdtemp(pattern.data());
    std::filesystem::create_directories(Folder + "/data");
    std::filesystem::create_directories(Folder + "/package/assets");
    Paths::Set(Folder + "/data", Folder + "/package");
  }
  ~Scratch() override { std::filesystem::remove_all(Folder); }

  /// Writes a file into the package. The class Files refuses to write there, so this function changes the package's
  /// path during the call.
  void WriteToPackage(const std::string& path, std::string_view text) {
    Paths::Set("", Folder + "/elsewhere");
    ASSERT_TRUE(Files::WriteText(Folder + "/package/" + path, text));
    Paths::Set("", Folder + "/package");
  }

  std::string Folder;
};

/// A Scratch test with a running application.
class ScratchEngine : public Scratch {
 protected:
  ScratchEngine() {
    Application::Start({.persistentFolder = Folder + "/data"});
    Resources::Start();
  }
  ~ScratchEngine() override { Application::End(); }

  template <class T>
  T Wait(const Task<T>& task) {
    StepUntil([&] { return task.Done(); }, [] { Application::Frame(0.01); });
    return task.Get();
  }
};
