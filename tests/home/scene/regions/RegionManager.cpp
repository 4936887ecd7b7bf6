#include "engine/world/PolygonCollider.h"
#include "engine/world/navigation/NavSurface.h"
#include "home/progress/QuestManager.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "home/scene/Cottage.h"
#include "home/scene/night/NightBrightField.h"
#include "home/scene/regions/ClickLockedSound.h"
#include "home/scene/regions/RegionCustomMaterialManager.h"
#include "services/audio/WwiseAudioManager.h"

using RegionTest = CottageTest;

TEST(RegionManagerTest, FacilityIdIsSplitAtFirstValidColon) {
  const std::pair<std::string, std::string> cases[] = {{"r1:f1", "r1|f1"},   {"r1:f1:x", "r1|f1:x"}, {"::f", ":|f"},
                                                       {"r1:", "none|none"}, {":f1", "none|none"},   {"", "none|none"}};
  for (const auto& [full, parts] : cases) {
    std::optional<std::string> facility;
    const std::string region = RegionManager::GetRegionGUIDFromFacilityFullGUID(full, facility).value_or("none");
    EXPECT_EQ(region + "|" + facility.value_or("none"), parts);
  }
}

TEST(RegionManagerTest, DepthAndGroundPositionConversionsAreInverse) {
  EXPECT_FLOAT_EQ(RegionManager::CaculateZ({-36.346f, -6.122f}), -25.06267f);
  EXPECT_NEAR(RegionManager::GetGroundPosition({-36.346f, 0, -25.06267f}).y, -6.122f, 1e-4);
}

TEST_F(RegionTest, MissingRegionIsSkippedAndLockedRegionIsDarker) {
  EXPECT_TRUE(TakeLogged("Load prefab fail: Nowhere"));
  ASSERT_EQ(Home()->RegionList.size(), 2u);
  Ref<FacilityBase> rake = Home()->FindFacilityByGUID("Shed:rake");
  EXPECT_EQ(DrawingOf(rake)->Tint(), (Colour{0.5f, 0, 0, 1}));
  Home()->UnlockRegion("Shed");
  Home()->UnlockRegion("Hall");
  Frames();
  EXPECT_EQ(DrawingOf(rake)->Tint(), (Colour{1, 0, 0, 1}));
  EXPECT_EQ(Home()->CurrentRegion()->GUID(), "Shed");
  EXPECT_EQ(Home()->FindGroundRegion(rake->ParentRegion(), {1, 1})->GUID(), "Hall");
  EXPECT_EQ(Home()->FindGroundRegion(rake->ParentRegion(), {9, 9})->GUID(), "Shed");
}

TEST_F(RegionTest, FacilityIsCreatedOnlyByOperationsThatNeedIt) {
  auto add = [](std::string method, std::string facility, bool flag) {
    auto operation = std::make_shared<QuestOperationInfoData>();
    operation->MethodName = method, operation->PStrings = {facility}, operation->PBools = {flag};
    QuestManager::Instance()->InitialOperationDatas.push_back(operation);
  };
  add("SetFacilityVisible", "Hall:sofa", false);
  add("SetFacilityTrash", "Hall:vase", false);
  add("UnlockRegion", "Hall:cat", true);
  add("SetFacilityNew", "Attic:box", true);
  Home()->Reset();
  FramesUntil(GameAssetManager::Instance()->StartRoutine(Home()->StepInitFacilities()));

  std::string made;
  for (const Ref<FacilityBase>& facility : Home()->AllFacilities()) made += facility->FacilityFullGUID() + " ";
  EXPECT_EQ(made, "Hall:floor Hall:vase Shed:rake ");
  EXPECT_EQ(Get("vase")->Object()->Parent(), Get("floor")->Object());
  EXPECT_FALSE(Home()->RegionList[0]->Object()->FindInTree<NavLink>()->Enabled());
}

TEST_F(RegionTest, InvalidRegionRecordsAreLoggedAndSkipped) {
  EXPECT_FALSE(Get("hen"));
  EXPECT_TRUE(TakeLogged("ring"));
  EXPECT_FALSE(Get("herd"));
  EXPECT_FALSE(Get("ghost"));

  Ref<PolygonCollider> tapArea = Get("sofa")->Object()->Get<PolygonCollider>();
  ASSERT_EQ(tapArea->PathCount(), 2);
  EXPECT_EQ(tapArea->Path(1).front(), Vector2(5, 5));
  auto fields = Home()->Object()->FindAllInTree<NightBrightField>();
  ASSERT_EQ(fields.size(), 1u);
  EXPECT_EQ(fields[0]->Object()->Parent()->ChildCount(), 1);
  EXPECT_EQ(fields[0]->Facilities, std::vector<std::string>{"Hall:sofa"});
  EXPECT_EQ(fields[0]->NightConfigs.at(1).TintColor, (Colour{1, 0, 0, 1}));
}

TEST_F(RegionTest, RemovedParentFacilityHidesAndRestoredFacilityKeepsStyle) {
  Get("vase");
  Home()->RemoveFacility("Hall:floor");
  EXPECT_FALSE(Home()->FindFacilityByGUID("Hall:floor")->IsVisible());

  ShowAsNew("sofa")->SetDrawIndex("3");
  Get("lamps");
  Home()->RemoveFacility("Hall:sofa");
  Home()->RemoveFacility("Hall:lamps");
  EXPECT_FALSE(Home()->FindFacilityByGUID("Hall:sofa"));
  EXPECT_FALSE(Home()->IsSubFacilityItem("lamp12"));
  EXPECT_FALSE(Home()->Object()->FindInTree<NavBlocker>());
  Get("sofa")->SetVisible(true);
  EXPECT_EQ(SpriteOf(Get("sofa")), "sofa_3");
  EXPECT_TRUE(Home()->Object()->FindInTree<NavBlocker>());
}

TEST_F(RegionTest, IdleFacilitiesDoNotUpdateOrAllocate) {
  for (const char* id : {"sofa", "vase", "lamps", "sun", "cart"}) ShowAsNew(id);
  Wait(2);
  for (const Ref<FacilityBase>& facility : Home()->AllFacilities()) EXPECT_FALSE(facility->Enabled());
  EXPECT_EQ(Allocations([&] { Frames(10); }), 0);
}

TEST_F(RegionTest, ThreeQuickTapsOnLockedRegionPlayOneSound) {
  Ref<FacilityBase> rake = Home()->FindFacilityByGUID("Shed:rake");
  rake->ParentRegion()->Object()->Add<ClickLockedSound>();
  const std::string event = *WwiseAudioManager::GetEventByType(WwiseAudioManager::EventType::ClickLockedOutdoor);
  const std::pair<float, int> taps[] = {{0, 0}, {1, 0}, {1.5f, 0}, {0.2f, 1}, {0.1f, 1}, {0.1f, 1}, {0.1f, 1}, {2, 1}};
  for (auto [pause, sounds] : taps) {
    Wait(pause);
    rake->OnClick();
    EXPECT_EQ(CountSound(event), sounds);
  }
}

TEST_F(RegionTest, SharedMaterialLivesUntilLastUserReleasesIt) {
  Ref<RegionCustomMaterialManager> materials = RegionCustomMaterialManager::Instance();
  Asset<Material> source = GameAssetManager::LoadMat("Material/Hall");
  Ref<FacilityBase> first = Get("sofa");
  Asset<Material> copy = materials->FetchSharedMaterial("7,", source, {first.Get(), &FacilityBase::SetAsTrash});
  EXPECT_EQ(materials->FetchSharedMaterial("7,", source, CallCounter()), copy);
  materials->UnregisterSharedMaterial("7,");
  Home()->RemoveFacility("Hall:sofa");
  Frames(2);
  EXPECT_EQ(calls, 0);
  materials->UnregisterSharedMaterial("7,");
  EXPECT_NE(materials->FetchSharedMaterial("7,", source, {}), copy);
}
