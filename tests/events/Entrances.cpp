#include "content/Assets.h"
#include "events/entrances/ActivityEntranceBase.h"
#include "events/entrances/ActivityEntranceManager.h"

namespace {

class EntrancesTest : public AssetsTest {
 protected:
  void SetUp() override {
    AssetsTest::SetUp();
    Write("Resources/Prefabs/UI/Entrance/Icon.prefab",
          R"({ "name": "Icon", "RichText": {}, "Button": {}, "ActivityEntranceCallbackEntity":
               { "IconButton": "#icon", "CountDownText": "#icon" }, "id": "icon" })");
    Write("Resources/Config/Activity/ActivityEntranceInfo.csv",
          "EntranceId,IconPath,NextWakeTime,IconShowPlace\n,,,\n"
          "lanterns,Icon,3,Left\nflowers,Icon,0,RIGHT\ncart,Icon,0,\nlost,Missing,0,Left\n");
    Install();
  }

  /// Creates the status bar of the home scene, with three parent objects for icons: left side, right side and level
  /// entrances.
  Ref<ActivityEntranceManager> MakeHomeBars() {
    auto bars = SceneObject::Make("Bars");
    bars->SetActive(false);
    auto manager = bars->Add<ActivityEntranceManager>();
    for (auto* root : {&manager->LeftSideRoot, &manager->RightSideRoot, &manager->LevelEntranceRoot})
      *root = SceneObject::Make("Root")->GetTransform();
    bars->SetActive(true);
    return manager;
  }
  static int Icons(Ref<Transform> root) {
    return static_cast<int>(root->Object()->FindAllInTree<ActivityEntranceBase>().size());
  }
  void Seconds(int count) { Frames(count * 4, 0.25); }
  static Ref<ActivityEntranceManagerContainer> Container() { return ActivityEntranceManagerContainer::Instance(); }
};

TEST_F(EntrancesTest, EntranceIconAppearsAndDisappearsWithItsCondition) {
  bool isOpen = true;
  int asked = 0;
  Container()->RegisterEntrance("lanterns", [&] { return isOpen; }, {}, [&](Ref<RichText>) { ++asked; });
  Container()->RegisterEntrance("flowers", [] { return true; });
  Container()->RegisterEntrance("lost", [] { return true; });
  auto home = MakeHomeBars();
  EXPECT_EQ(Icons(home->LeftSideRoot), 1);
  EXPECT_EQ(Icons(home->RightSideRoot), 1);
  Seconds(3);
  EXPECT_GE(asked, 2);

  isOpen = false;
  Seconds(2);
  EXPECT_EQ(Icons(home->LeftSideRoot), 0);
  isOpen = true;
  Seconds(6);
  EXPECT_EQ(Icons(home->LeftSideRoot), 1);

  Container()->RegisterEntrance("cart", [] { return true; });
  Frames();
  EXPECT_EQ(Icons(home->LeftSideRoot), 2);
  Container()->RemoveEntrance("cart");
  Frames();
  EXPECT_EQ(Icons(home->LeftSideRoot), 1);
}

TEST_F(EntrancesTest, LateIconKeepsItsPlaceInOrder) {
  const auto order = [](Ref<ActivityEntranceManager> home) {
    std::string names;
    for (const auto& icon : home->LeftSideRoot->Object()->FindAllInTree<ActivityEntranceBase>())
      names += icon->Object()->Name() + " ";
    return names;
  };
  bool hasBegun = false;
  Container()->RegisterEntrance("lanterns", [&] { return hasBegun; });
  Container()->RegisterEntrance("cart", [] { return true; });
  auto home = MakeHomeBars();
  hasBegun = true;
  Seconds(6);
  EXPECT_EQ(order(home), "lanterns cart ");
  EXPECT_EQ(order(MakeHomeBars()), "lanterns cart ");
}

TEST_F(EntrancesTest, IconConditionMayRemoveItsOwnAndOtherIcons) {
  bool ends = false;
  for (const char* id : {"lanterns", "flowers", "cart"})
    Container()->RegisterEntrance(id, [&, id] {
      if (ends) Container()->RemoveEntrance(id), Container()->RemoveEntrance("flowers");
      return true;
    });
  auto home = MakeHomeBars();
  ends = true;
  Seconds(7);
  EXPECT_EQ(Icons(home->LeftSideRoot) + Icons(home->RightSideRoot), 0);
  EXPECT_TRUE(Container()->CheckEntrance().empty());
}

TEST_F(EntrancesTest, DestroyedOldIconBarKeepsNewBarRegistered) {
  Container()->RegisterEntrance("lanterns", [] { return true; });
  auto old = MakeHomeBars(), next = MakeHomeBars();
  old->Object()->DestroyNow();
  EXPECT_EQ(Container()->CompIns(), next);
  next->Object()->DestroyNow();
  EXPECT_EQ(Container()->CompIns(), nullptr);
}

}  // namespace
