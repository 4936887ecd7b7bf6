#include "engine/Engine.h"
#include "events/ActivityUtil.h"
#include "framework/collections/BinarySearch.h"
#include "framework/utilities/ActionSequence.h"
#include "framework/utilities/AnimList.h"
#include "framework/utilities/MathUtility.h"
#include "framework/utilities/TransformUtility.h"
#include "ui/GameUtility.h"

namespace {

using UtilitiesTest = EngineTest;

TEST_F(UtilitiesTest, NumbersPricesAndDayCountsAreConverted) {
  for (auto [value, start, length, wrapped] :
       {std::tuple{7, 0, 5, 2}, {-1, 0, 5, -1}, {3, 0, 0, 3}, {INT_MIN, 0, -1, 0}})
    EXPECT_EQ(MathUtility::Repeat(value, start, length), wrapped);
  EXPECT_NEAR(MathUtility::GetArea(Curve({{0, 2}, {1.5f, 2}})), 3, 1e-4);
  EXPECT_EQ(GameUtility::TransformToShorterForm(99999), "99999");
  EXPECT_EQ(GameUtility::TransformToShorterForm(100999), "100K");
  for (auto [price, brief] : {std::pair{"irr15,000", "15,000"}, {"$1.99", "$1.99"}, {"free", "FREE"}, {"", ""}})
    EXPECT_EQ(GameUtility::ShortenPriceString(price), brief);
  int64_t evening = Date(2024, 3, 1, 22).Ticks();
  EXPECT_EQ(GameUtility::CalculateTheDayAfterTick(evening, Date(2024, 3, 1, 23, 59)), 1);
  EXPECT_EQ(GameUtility::CalculateTheDayAfterTick(evening, Date(2024, 3, 2)), 2);
}

TEST_F(UtilitiesTest, FindsChildByPathAndKillsAllChildren) {
  Ref<SceneObject> root = SceneObject::Make("Root"), panel = SceneObject::Make("Panel", root);
  Ref<SceneObject> first = SceneObject::Make("First", panel),
                   icon = SceneObject::Make("Icon", SceneObject::Make("Second", panel));
  EXPECT_EQ(TransformUtility::FindInHierachy(root, "Panel.[1].Icon"), icon);
  EXPECT_FALSE(TransformUtility::FindInHierachy(root, "Panel.Third"));
  EXPECT_ANY_THROW(TransformUtility::FindInHierachy(root, "Panel.[2]"));
  first->Destroy();
  TransformUtility::KillChildren(panel);
  EXPECT_FALSE(icon);
}

TEST_F(UtilitiesTest, BinarySearchFindsFirstMatchingIndex) {
  const std::vector<int> layers{100, 200, 300};
  for (auto [score, place] : {std::pair{50, 0}, {150, 1}, {200, 2}, {300, -1}})
    EXPECT_EQ(BSFirstSatisfied(layers, [score = score](int complete) { return score < complete; }), place) << score;
  Ref<SceneObject> root = SceneObject::Make("Root");
  for (float height : {1.f, 2.f, 4.f})
    SceneObject::Make("Floor", root)->GetTransform()->SetLocalPosition({0, height, 0});
  auto height = [](Ref<Transform> floor) { return floor->LocalPosition().y; };
  for (auto [own, place] : {std::pair{0.f, 0}, {3.f, 2}, {5.f, 3}})
    EXPECT_EQ(
        ActivityUtil::GetCurrentSiblingIndex<Transform>(root, height, [own = own](float other) { return other < own; }),
        place);
}

TEST_F(UtilitiesTest, ActionSequenceContinuesAfterItsObjectIsDestroyed) {
  std::string ran;
  Callback<void()> next;
  ActionSequence()
      .AddAction([&](Callback<void()> done) { ran += "a", next = done; })
      .AddAction([&](Callback<void()> done) { ran += "b", done(); })
      .AddAction([&](Callback<void()> done) { ran += "c", done(); })
      .Start();
  EXPECT_EQ(ran, "a");
  next();
  EXPECT_EQ(ran, "abc");
}

TEST_F(UtilitiesTest, ImmediatelyFinishedActionDoesNotBlockAnimList) {
  int finished = 0;
  AnimList list;
  list.AppendTween(Sequence().Pause(1));
  list.StartAction([&] { list.FinishOneAction(); });
  list.SetAllFinishCallBack([&] { ++finished; });
  Frames(5, 0.1);
  EXPECT_EQ(finished, 0);
  Frames(10, 0.1);
  EXPECT_EQ(finished, 1);
}

}  // namespace
