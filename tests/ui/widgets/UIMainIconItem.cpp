#include "ui/widgets/UIMainIconItem.h"

#include "clock/TimeUtility.h"
#include "content/Assets.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "shop/SpecialOfferGiftUserData.h"

namespace {

using MainIconTest = AssetsTest;

TEST_F(MainIconTest, IconCountsDownAndCallsOwnerAtEnd) {
  auto icon = SceneObject::Make("Icon")->Add<UIMainIconItem>();
  icon->MainIconBtn = icon->Object()->Add<Button>();
  icon->TxtTipContent = SceneObject::Make("Time", icon->Object())->Add<RichText>();

  int over = 0, presses = 0;
  icon->SetTimeEndStamp(TimeUtility::GetTimeStamp() + 90);
  icon->UpdateRecTime([&] { ++over; });
  EXPECT_EQ(icon->TxtTipContent->Text(), "1m30s");
  EXPECT_EQ(over, 0);

  SpecialOfferGiftUserData offer;
  offer.StayTimeEndStamp = TimeUtility::GetTimeStamp();
  icon->UpdateRecTime(offer, [&] { ++over; });
  icon->UpdateRecTime([&] { ++over; });
  EXPECT_EQ(over, 2);

  icon->InitButton([&] { presses += 100; });
  icon->InitButton([&] { ++presses; });
  icon->MainIconBtn->Clicked.Raise();
  EXPECT_EQ(presses, 1) << "both actions of the button were called";
}

}  // namespace
