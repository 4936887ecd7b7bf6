#include "engine/files/FileRequest.h"

#include <chrono>
#include <fstream>
#include <thread>

#include "engine/Engine.h"

namespace {

using FileRequestTest = EngineTest;

TEST_F(FileRequestTest, ReadsEveryFormOfAnAddress) {
  std::string path = folder + "/راه ۱.json";
  std::ofstream(path) << "{}";
  struct Case {
    std::string address;
    Failure kind;
    std::string text;
  };
  const Case cases[] = {
      {path, Failure::None, "{}"},
      {"file://" + path, Failure::None, "{}"},
      {"file:///" + path, Failure::None, "{}"},
      {path + ".absent", Failure::Network, ""},
      {"http://127.0.0.1:1/", Failure::Network, ""},
  };
  for (const Case& one : cases) {
    for (bool wait : {false, true}) {
      FileRequest request(one.address);
      EXPECT_FALSE(request.Done()) << "never inside the asking call";
      if (wait) request.Wait();
      for (int frame = 0; frame < 2000 && !request.Done(); ++frame) {
        Frames();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      }
      EXPECT_TRUE(request.Done());
      EXPECT_EQ(request.Kind(), one.kind) << one.address;
      EXPECT_EQ(request.Text(), one.text) << one.address;
      EXPECT_EQ(request.Error().empty(), one.kind == Failure::None);
    }
  }
}

}  // namespace
