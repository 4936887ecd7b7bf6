#include "shop/UIDayRewardItem.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "player/Player.h"

namespace {

/// Tests of the part of a panel that shows the reward of one day. Creates the objects that normally come from the
/// prefab.
class Letter : public PlayerTest {
 protected:
  void SetUp() override {
    PlayerTest::SetUp();
    sheet = Rectangle::New("Sheet", {});
    letter = Rectangle::New("Letter", sheet)->Object()->Add<UIDayRewardItem>();
    letter->transNotGetReward = AddPart("New")->Object();
    letter->transHasGetReward = AddPart("Read")->Object();
    letter->transIsRewarding = AddPart("Torn")->Object();
    letter->BorderEffect = AddPart("Border")->Object();
    letter->txtDay = AddPart("Day")->Object()->Add<RichText>();
    letter->anim = letter->Object()->Add<Animator>();
    letter->RootCanvasGroup = letter->Object()->Add<CanvasGroup>();
    letter->flyTransParent = Rectangle::New("Flight", sheet)->Object();
    letter->flyPos = Rectangle::New("Goal", letter->flyTransParent->Get<Rectangle>());
    letter->flyPos->SetAnchoredPosition({300, 200});
    AddGift(letter->imgRewardItem, letter->txtItemNumber);
  }
  Ref<Rectangle> AddPart(const char* name) { return Rectangle::New(name, Rectangle::GetOrAddOn(*letter)); }
  void AddGift(Ref<Image>& icon, Ref<RichText>& count) {
    icon = AddPart("Icon")->Object()->Add<Image>();
    count = Rectangle::New("Count", icon->Area())->Object()->Add<RichText>();
  }
  std::string Shown() const {
    std::string shown;
    for (const auto& group : {letter->transNotGetReward, letter->transHasGetReward, letter->transIsRewarding})
      if (group->Active()) shown += group->Name() + " ";
    return shown + (letter->anim->Enabled() ? "moving" : "still");
  }

  Ref<Rectangle> sheet;
  Ref<UIDayRewardItem> letter;
};

TEST_F(Letter, DailyRewardItemShowsPastTodayAndFutureState) {
  for (const auto& [day, shown] : {std::pair{2, "Read still"}, {5, "New moving"}, {6, "New still"}}) {
    letter->InitDayRewardItem(day, 5, 20001, 50);
    EXPECT_EQ(Shown(), shown) << day;
  }
  for (int time = 0; time < 2; ++time) letter->ChangeItemNumber(2);
  EXPECT_EQ(letter->txtItemNumber->Text(), "x100");
}

TEST_F(Letter, DailyRewardItemsFlySideBySideToTarget) {
  letter->InitDayRewardItem(5, 5, 20001, 50);
  letter->OnPlayRewardAnimFinish();
  EXPECT_EQ(Shown(), "Torn moving");
  Frames(20, 0.1f);
  EXPECT_LT(Vector3::Distance(letter->imgRewardItem->GetTransform()->LocalPosition(), {300, 200, 0}), 0.01f);
  ScriptTable told = TakeScriptEvent("OnDayRewardFlyAnimFinish");
  EXPECT_TRUE(told.Has("startPoint1") && !told.Has("startPoint2"));

  AddGift(letter->imgRewardItemB, letter->txtItemNumberB);
  letter->OnPlayRewardAnimFinish();
  Frames(20, 0.1f);
  EXPECT_LT(Vector3::Distance(letter->imgRewardItem->GetTransform()->LocalPosition(), {175, 200, 0}), 0.01f);
  EXPECT_LT(Vector3::Distance(letter->imgRewardItemB->GetTransform()->LocalPosition(), {425, 200, 0}), 0.01f);
  EXPECT_TRUE(TakeScriptEvent("OnDayRewardFlyAnimFinish").Has("startPoint2"));
}

}  // namespace
