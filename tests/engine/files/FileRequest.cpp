#include "engine/files/FileRequest.h"

#include <fstream>

#include "engine/Engine.h"
#include "engine/Patience.h"

namespace {

using FileRequestTest = EngineTest;

TEST_F(FileRequestTest, FileRequestReadsPathsAndFileUrls) {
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
      EXPECT_FALSE(request.Done()) << "the request finished inside the call";
      if (wait) request.Wait();
      EXPECT_TRUE(StepUntil([&] { return request.Done(); }, [this] { Frames(); }));
      EXPECT_EQ(request.Kind(), one.kind) << one.address;
      EXPECT_EQ(request.Text(), one.text) << one.address;
      EXPECT_EQ(request.Error().empty(), one.kind == Failure::None);
    }
  }
}

}  // namespace
