#include "content/Assets.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "framework/timers/TimerUtility.h"
#include "ui/panels/Greeting.h"

namespace {

using PanelPartTest = AssetsTest;

TEST_F(PanelPartTest, PanelPartReceivesClicksScriptEventsAndTimerTicks) {
  RunScript(
      "EventManager = { AddListener = function(name, f, owner) _G[name] = f end }"
      "UIManager = { CanClickStatic = function() return not locked end }",
      "test");
  TimerUtility::Instance();
  Ref<SceneObject> panel = SceneObject::Make("Panel");
  Ref<Button> button = SceneObject::Make("Button", panel)->Add<Button>();
  Ref<Greeting> part = panel->Add<Greeting>();
  part->Begin(button);

  button->Clicked.Raise();
  RunScript("locked = true", "test");
  button->Clicked.Raise();
  EXPECT_EQ(part->heard, 1);
  RunScript("OnSecond(nil) OnSecond({}) OnGuests({ Count = 4 })", "test");
  EXPECT_EQ(part->heard, 3);
  EXPECT_EQ(part->guests, 4);
  Frames(3, 1);
  EXPECT_EQ(part->heard, 4);

  Ref<RichText> label = SceneObject::Make("Label", button->Object())->Add<RichText>();
  PanelPart::ShowText(button, "{0} guests of {1}", 4, "Ansel");
  EXPECT_EQ(label->Text(), "4 guests of Ansel");
  PanelPart::Show(panel, 7);
  EXPECT_EQ(label->Text(), "7");
}

}  // namespace
