#pragma once
#include <cstdio>

#include "engine/core/CustomErrorBoundary.h"
#include "engine/core/types/RegisterTypes.h"
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/files/network/Http.h"
#include "fuzz/Fuzz.h"

namespace {  // keeps these classes out of the test program's script bindings

/// Registers the types only once. A second call of RegisterTypes() would leave dangling pointers to the names of types.
void RegisterTypesOnce() {
  static const bool registered = (RegisterTypes(), true);
  Require(registered);
}

/// The game with its own package, offline, on a new device. An uncaught error aborts the program, so that the fuzzer
/// stores the input.
class RunningGame {
 public:
  explicit RunningGame(const std::string& name) {
    static const bool prepared = Prepare();
    Require(prepared);
    const std::string folder = "build/fuzz/data/" + name;
    Files::DeleteFolder(folder);
    Application::Start({.persistentFolder = folder, .time = std::make_shared<SteppedTime>()});
    SetReachability(NetworkType::None);
    Random::Seed(1);
  }
  ~RunningGame() { Application::End(); }

 private:
  static bool Prepare() {
    RegisterTypesOnce();
    Log::Switch(false);
    Device::SetProduct("Tessel", "com.tessel.game", "1.0.0");
    Application::Errors.Add(&PrintErrorAndAbort);
    CustomErrorBoundary::Errors.Add(&PrintErrorAndAbort);
    return true;
  }
  static void PrintErrorAndAbort(const std::string& name, const std::string& reason, const std::string& stack) {
    fprintf(stderr, "ERROR at a border: %s: %s\n%s\n", name.c_str(), reason.c_str(), stack.c_str());
    std::abort();
  }
};

}  // namespace
