#include "shop/platform/HttpClass.h"

#include "engine/Engine.h"
#include "engine/Patience.h"

namespace {

using HttpClassTest = EngineTest;

TEST_F(HttpClassTest, HttpFailureReachesEachCallbackOnceWithErrorText) {
  Tessel::Vesmer::HttpClass client;
  std::string heard;
  client.AddCallBack([&](std::string text) { heard += "[" + text, throw std::runtime_error("torn"); });
  client.AddCallBack([&](std::string text) { heard += "(" + text; });
  client.PostHttpRequest("http://127.0.0.1:1/nobody", "GET");
  StepUntil([&] { return !heard.empty(); }, [&] { Frames(); });
  Frames(3);
  ASSERT_EQ(std::ranges::count(heard, '(') + std::ranges::count(heard, '['), 2) << heard;
  EXPECT_GT(heard.find('('), 1) << "the error has no text";
  EXPECT_TRUE(TakeLogged("nobody failed") && TakeLogged("torn"));
}

}  // namespace
