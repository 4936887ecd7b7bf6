/*
 * Checks the readable text of callbacks and when two of them are equal, which depends on both the
 * object and the method.
 */
#include "engine/Engine.h"

struct CallbackPanel : Tracked {
  void OnCount(int);
  virtual void OnClose();
  Callback<void()> Later() {
    return [this] { OnClose(); };
  }
};
void CallbackPanel::OnCount(int) {}
void CallbackPanel::OnClose() {}

namespace {

using CallbackTest = EngineTest;

TEST_F(CallbackTest, CallbackTextNamesMethodAndObject) {
  CallbackPanel panel;
  EXPECT_EQ(Callback<void(int)>(&panel, &CallbackPanel::OnCount).Text(), "CallbackPanel.OnCount of CallbackPanel");
  // A pointer to a virtual method doesn't identify one function, so the text has only the class
  // name.
  EXPECT_EQ(Callback<void()>(&panel, &CallbackPanel::OnClose).Text(), "CallbackPanel of CallbackPanel");
  EXPECT_NE(panel.Later().Text().find("CallbackPanel.Later"), std::string::npos);
}

struct FriendlyPanel : CallbackPanel {};

TEST_F(CallbackTest, SameMethodThroughBaseAndDerivedClassIsEqual) {
  FriendlyPanel panel, other;
  // Converting the method pointer to the derived class changes its type, but the callbacks must
  // still match.
  void (FriendlyPanel::*own)(int) = &CallbackPanel::OnCount;
  Callback<void(int)> first(&panel, own);
  EXPECT_EQ(first, Callback<void(int)>(static_cast<CallbackPanel*>(&panel), &CallbackPanel::OnCount));
  EXPECT_NE(first, Callback<void(int)>(&other, own));
}

}  // namespace
