/*
 * Checks log output from C++ and from scripts, the timed lines on the screen, and the counting of
 * scene objects. Log tests look for text with TakeLogged; screen tests advance frames of a chosen
 * length and read the drawn text through Shown.
 */
#include "framework/GameDebug.h"

#include "engine/Engine.h"
#include "engine/script/Scripts.h"
#include "framework/DebugUtility.h"
#include "framework/ScreenLogShow.h"

namespace {

using MarlowFramework::GameDebug;

class DebugLog : public EngineTest {
 protected:
  /// Returns the text that ScreenLogShow has drawn last.
  static std::string Shown() {
    // Looks the field up by name once and keeps it. The cast below holds only while
    // _logInfoBuilder is a std::string, so renaming or retyping that field breaks these tests.
    static const FieldInfo* text = TypeOf<ScreenLogShow>().Field("_logInfoBuilder");
    return *static_cast<std::string*>(text->at(ScreenLogShow::Instance().Get()));
  }
};

TEST_F(DebugLog, OnlyFailedAssertIsLogged) {
  GameDebug::Assert(true, "fine {0}", 1);
  EXPECT_FALSE(TakeLogged("fine"));
  GameDebug::Assert(false, "broken {0} of {1}", 1, "two");
  EXPECT_TRUE(TakeLogged("broken 1 of two"));
  GameDebug::Log("me", "Board", "Fill", "done");
  EXPECT_TRUE(TakeLogged("##me## [Board.Fill] done"));
  GameDebug::LogWrap("hello");
  EXPECT_TRUE(TakeLogged("<color=#00EEFFFF>FYI!!! hello</color>"));
}

TEST_F(DebugLog, ScriptsCanLogAnyValueType) {
  // Each first string is pasted into the script as source, hence the inner quotes of 'words'. A
  // table prints with an address that varies, so only its prefix is compared.
  for (auto [value, text] : std::vector<std::pair<std::string, std::string>>{
           {"'words'", "words"}, {"7", "7"}, {"0.5", "0.5"}, {"true", "true"}, {"nil", "nil"}, {"{}", "table: "}}) {
    RunScript("MarlowFramework.GameDebug.Log('s', 'm', 'f', " + value + ")", "test");
    EXPECT_TRUE(TakeLogged("[m.f] " + text)) << value;
  }
}

TEST_F(DebugLog, ScreenLogLinesDisappearAfterTheirDuration) {
  // No ScreenLogShow exists yet, so this line must be dropped; its 9 seconds would otherwise
  // outlast the whole test.
  GameDebug::LogToScreen("nobody shows it", 9);
  SceneObject::Make("log")->Add<ScreenLogShow>();
  GameDebug::LogToScreen("short", 2);
  GameDebug::LogToScreen("long", 5);
  Frames(1, 0.5);
  EXPECT_EQ(Shown(), "short\nlong\n");
  // The time is now 3.5 seconds, past the 2 of the short line but not the 5 of the long one. Six
  // more frames bring it to 6.5.
  Frames(6, 0.5);
  EXPECT_EQ(Shown(), "long\n");
  Frames(6, 0.5);
  EXPECT_EQ(Shown(), "");
}

TEST_F(DebugLog, ObjectCountIncludesRootAndInactiveChildren) {
  Ref<SceneObject> root = SceneObject::Make("root"), child = SceneObject::Make("child", root);
  child->Add<ScreenLogShow>();
  child->SetActive(false);
  EXPECT_EQ(DebugUtility::CountObjectChildren(root), 2);
  EXPECT_EQ(DebugUtility::CountObjectChildren(root, "ScreenLogShow"), 1);
}

}  // namespace
