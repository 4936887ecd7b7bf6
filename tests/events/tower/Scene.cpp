#include "engine/Patience.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/motion/Animator.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/Tower.h"
#include "events/tower/dummies/DummyBase.h"
#include "events/tower/dummies/DummyStates.h"
#include "events/tower/dummies/DummySystem.h"
#include "events/tower/elements/ScenePerspectiveElementBase.h"
#include "events/tower/elements/ScenePerspectiveElementManager.h"
#include "events/tower/scene/BuildingLayerBase.h"
#include "events/tower/scene/LayerBonus.h"
#include "events/tower/scene/PocketBuildingScene.h"
#include "events/tower/scene/PocketCommands.h"
#include "events/tower/scene/PocketSceneBuildingManager.h"
#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"

namespace {

/// Prefab of the tower's scene, with two residents but without pictures.
constexpr const char* Scene =
    R"({ "id": "tower", "name": "Tower", "rect": [1920, 1080], "CanvasScaler": {}, "Canvas": { "camera": "#camera" }, "PointerCaster": {},
  "PocketBuildingScene": { "BuildingManager": "#tower", "GroupTitleShower": "#title", "PocketBackGroundColor": "#sky", "PocketPoolManager": "#tower",
                           "PerspectiveElementManager": "#tower", "LayerDummySystem": "#tower" },
  "PocketSceneBuildingManager": { "loopScrollRect": "#floors", "CellPrefabSource": "#floor", "StayCellCount": 7 }, "PocketPoolManager": {},
  "ScenePerspectiveElementManager": { "BackgroundRoot": "#behind", "ForegroundRoot": "#behind", "AllowLayersOneSideOffset": 1, "TimeOutLimit": 1 },
  "DummySystem": { "PopBubbleTalking": "#bubble", "GroundLineHeight": 34, "ScrollFadeOffset": 24, "DummyInstances": ["#fenn", "#wanda"] },
  "children": [
    { "id": "behind", "name": "Behind", "rect": "fill" }, { "id": "camera", "name": "Camera", "Camera": {} }, { "name": "Events", "EventSystem": {} },
    { "id": "sky", "name": "Sky", "rect": "fill", "Image": { "material": "Sky", "takesPointer": false }, "PocketBackGroundColor": {} },
    { "id": "floors", "name": "Floors", "rect": ["top", 0, -330, 1000, 420], "PocketBuilding.PocketCustomVerticalScrollRect": { "content": "#floors/Content" }, "children": [
      { "name": "TouchBase", "rect": [8000, 4000], "ClickArea": {} },
      { "name": "Content", "rect": ["top", 0, 0, 1000, 440], "ColumnLayout": {}, "SizeFitter": { "fitHeight": true } } ] },
    { "id": "floor", "name": "Floor", "active": false, "rect": [1000, 440],
      "BuildingLayerBase": { "LayerBonus": "#floor", "LayerCommonSpine": "#floor/Shell", "LayerFloorSpine": "#floor/Room" },
      "LayerBonus": { "StaggingGo": "#floor/Tarp", "BonusNode": "#floor/Gift", "PreviewRootNode": "#floor/Preview", "GiftPreviewButton": "#floor/Gift",
                      "ItemIcon": "#floor/Preview", "NodeAnimator": "#floor/Gift", "GiftSkins": ["Gifts:Small", "Gifts:Large"] },
      "children": [ { "name": "Shell", "rect": [10, 10], "SkeletonImage": { "data": "Shell", "takesPointer": false } },
                    { "name": "Room", "rect": [10, 10], "SkeletonImage": { "takesPointer": false } }, { "name": "Tarp" }, { "name": "Preview", "rect": [10, 10], "Image": { "takesPointer": false } },
                    { "name": "Gift", "rect": [100, 100], "Image": {}, "Button": {}, "Animator": { "controller": "Gift" }, "ActAnimCallBackHelper": {} } ] },
    { "id": "fenn", "name": "Fenn", "Rectangle": { "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "pivot": [0.5, 0], "sizeDelta": [100, 200] }, "CanvasGroup": {},
      "SkeletonImage": { "data": "Figure", "takesPointer": false }, "DummyBase": { "Spine": "#fenn", "WalkZoneWidth": 300, "FadeInTime": 0.1, "FadeOutTime": 0.1, "FadingTime": 0.1 } },
    { "id": "wanda", "name": "Wanda", "Rectangle": { "anchorMin": [0.5, 1], "anchorMax": [0.5, 1], "pivot": [0.5, 0], "sizeDelta": [100, 200] }, "CanvasGroup": {},
      "SkeletonImage": { "data": "Figure", "takesPointer": false }, "DummyBase": { "Spine": "#wanda", "WalkZoneWidth": 300, "FadeInTime": 0.1, "FadeOutTime": 0.1, "FadingTime": 0.1 } },
    { "id": "bubble", "name": "Bubble", "rect": [200, 80], "CanvasGroup": {}, "RichText": { "takesPointer": false }, "PopBubbleTalking": { "BubbleText": "#bubble", "CanvasGroupNode": "#bubble" } },
    { "id": "title", "name": "Title", "rect": [600, 100], "CanvasGroup": {}, "Animator": { "controller": "Title" }, "RichText": { "takesPointer": false },
      "PocketGroupTitleShower": { "TitleAnimator": "#title", "TitleTmp": "#title" } } ] })";

constexpr const char* Idle = R"("length": 1, "loop": true, "bones": {})";

std::string Skeleton(const std::vector<std::string>& animations) {
  std::string all;
  for (const auto& name : animations) all += (all.empty() ? "" : ", ") + Format(R"("{0}": {{ {1} }})", name, Idle);
  return R"({ "pictures": {}, "slots": [], "bones": [{ "name": "root" }], "animations": { )" + all + " } }";
}

class TowerSceneTest : public TowerTest {
 protected:
  void WriteContent() override {
    Write("Resources/Tower.prefab", Scene);
    Write("Resources/Sky.material", R"({ "shader": "Sky" })");
    Write("Resources/Shaders/Sky.shader", "shader Sky\n_Color1 colour 1 1 1 1\n---\nvec4 Shade() { return _Color1; }");
    Write("Resources/Title.controller", R"({ "states": [{ "name": "play", "clip": "Play" }] })");
    Write("Resources/Play.clip",
          R"({ "tracks": [{ "value": "CanvasGroup.alpha", "keys": [[0, 0], [0.5, 1], [1, 0]] }] })");
    Write(
        "Resources/Gift.controller",
        R"({ "states": [{ "name": "rest", "clip": "Play" }, { "name": "shake", "clip": "Play" }, { "name": "open", "clip": "Open" }] })");
    Write("Resources/Open.clip",
          R"({ "length": 0.5, "calls": [{ "time": 0.4, "operation": "OnActAnimEventTriggers", "value": "" }] })");
    Write("Resources/Figure.skeleton", Skeleton({"Hit", "Idle0", "Idle1", "Speak", "Walk"}));
    const std::vector<std::string> building = {"idle1", "idle2", "idle3", "idle4", "conv1_2", "conv2_3", "conv3_4"};
    Write("Resources/Shell.skeleton", Skeleton(building));
    for (const char* room : {"a", "b", "c"})
      Write(Format("Resources/Prefabs/PocketBuilding/LayerAssets/pocket_building_{0}_SkeletonData.skeleton", room),
            Skeleton(building));
    Write("Resources/Prefabs/PocketBuilding/PerspectiveElements/Tree.prefab",
          R"({ "id": "tree", "name": "Tree", "rect": ["top", 0, 0, 10, 10], "CanvasGroup": {},
               "ScenePerspectiveElementBase": { "AlphaCanvasGroup": "#tree", "AlphaInDuration": 0.2, "AlphaOutDuration": 0.2 } })");
    WriteAtlas("Resources/Gifts", {"Small", "Large"});
    for (const std::string icon : {"Rug", "Pot"}) WriteAtlas("Resources/Texture/RepairIcon/" + icon, {icon});
  }
  void Open(int frames = 3) {
    Display::SetSize(1920, 1080);
    if (scene) scene->Object()->Destroy();
    scene = GameAssetManager::LoadPrefab("Tower")->Copy()->Get<PocketBuildingScene>();
    Frames(frames);
  }
  void Close() {
    scene->Object()->Destroy();
    Frames(2);
  }
  std::string Title() const { return scene->Object()->Child("Title")->Get<TextGraphic>()->Text(); }
  Ref<DummyBase> Resident(int index) const { return scene->LayerDummySystem->DummyInstances[index]; }
  /// Returns the cell of a floor. `place`: position in the list, 0 is the top.
  Ref<BuildingLayerBase> Cell(int place) const {
    return scene->BuildingManager->loopScrollRect->content->Object()->Child(place)->Get<BuildingLayerBase>();
  }
  void AwaitRoomShown(int place) {
    ASSERT_TRUE(StepUntil([&] { return Cell(place)->IsRoomShown(); }, [this] { Frames(); }));
  }
  void Press(Ref<DummyBase> resident) {
    const auto corners = resident->Object()->Get<Rectangle>()->WorldCorners();
    const auto camera = scene->Object()->Get<Canvas>()->OutermostCamera();
    const Vector3 at = camera->WorldToScreen((corners[0] + corners[2]) * 0.5f);
    Pointers::Feed({.kind = RawPointer::Kind::Press, .position = {at.x, at.y}});
    Frames(1);
    Pointers::Feed({.kind = RawPointer::Kind::Release, .position = {at.x, at.y}});
    Frames(1);
  }
  static bool IsTalking(Ref<DummyBase> resident) {
    return &resident->State() == &DummyStateTalk::Ins || &resident->State() == &DummyStateHit1::Ins;
  }

  Ref<PocketBuildingScene> scene;
};

TEST_F(TowerSceneTest, FloorJumpUpdatesTitleResidentsAndLastFloor) {
  Open();
  EXPECT_EQ(Title(), "In the lane");
  scene->JumpToFloor(99);
  EXPECT_EQ(scene->BuildingManager->CurrentFloor, 2);
  EXPECT_EQ(Title(), "Under the stars");
  scene->JumpToFloor(1);
  Frames(60);
  EXPECT_TRUE(Resident(0)->DummyInfoData);
  EXPECT_FALSE(Resident(1)->DummyInfoData) << "a resident of another floor was shown";
  Close();
  EXPECT_EQ(Tower()->Data()->LastStayFloor, 1);
}

TEST_F(TowerSceneTest, EachOpeningWaitsForCurtainAndPlaysOnce) {
  auto opens = [&] {
    Open();
    Frames(30);
    EXPECT_TRUE(TakeScriptEvent("OnHideStatusBar"));
    EXPECT_FALSE(TakeScriptEvent("OnUnhideStatusBar")) << "the buttons returned before the curtain had opened";
    PocketBuildingSceneLocator::GetService().OnSceneMubuDone();
    Frames(3);
    EXPECT_TRUE(TakeScriptEvent("OnUnhideStatusBar"));
    const int floor = scene->BuildingManager->CurrentFloor;
    Close();
    return floor;
  };
  Tower()->RecordSceneLastFloor(2);
  EXPECT_EQ(opens(), 0) << "the first visit did not begin at the ground floor";
  Tower()->RecordSceneLastFloor(2);
  EXPECT_EQ(opens(), 2) << "the visit did not begin at the last floor";
  Tower()->DEBUGSetStepScore(200);
  Tower()->DEBUGSetSceneStepScore(100);
  EXPECT_EQ(opens(), 0);
  EXPECT_EQ(opens(), 0);
  EXPECT_EQ(opens(), 1) << "the visit did not begin at the new floor";
  EXPECT_TRUE(Tower()->Data()->HasSceneLayerOnceUnlockWholeFloor);
}

TEST_F(TowerSceneTest, TowerSceneWorksWithoutEventAndIgnoresLateCalls) {
  ActivityManager::Instance()->DestroyAllActivity();
  ASSERT_FALSE(Tower());
  Open();
  PocketBuildingSceneLocator::GetService().OnSceneMubuDone();
  Frames(10);
  EXPECT_EQ(PocketBuildingSceneLocator::GetService().GetTotalFloorNum(), 3);
  Close();
  EXPECT_EQ(PocketBuildingSceneLocator::GetService().GetTotalFloorNum(), 0);
  PocketBuildingSceneLocator::GetService().OnSceneMubuDone();
}

TEST_F(TowerSceneTest, StatusBarReturnsAfterAllUiLocksAreReleased) {
  Open();
  PocketBuildingSceneLocator::GetService().OnSceneMubuDone();
  Frames(10);
  TakeScriptEvent("OnHideStatusBar"), TakeScriptEvent("OnUnhideStatusBar");
  for (bool lock : {true, true, false}) scene->SetUiLock(lock);
  EXPECT_TRUE(TakeScriptEvent("OnHideStatusBar"));
  EXPECT_FALSE(TakeScriptEvent("OnUnhideStatusBar"));
  scene->SetUiLock(false);
  EXPECT_TRUE(TakeScriptEvent("OnUnhideStatusBar"));
  scene->SetUiLock(false);
  EXPECT_FALSE(TakeScriptEvent("OnUnhideStatusBar"));
}

TEST_F(TowerSceneTest, ScrollWithZeroDurationFinishesImmediately) {
  Open();
  for (float seconds : {0.0f, 0.3f}) {
    PocketScrollToFloorCommand scroll(seconds > 0 ? 1 : 2, seconds);
    scroll.Execute();
    EXPECT_EQ(scroll.CommandFinished(), seconds == 0);
    Frames(60);
    EXPECT_TRUE(scroll.CommandFinished());
    EXPECT_EQ(scene->BuildingManager->CurrentFloor, seconds > 0 ? 1 : 2);
  }
}

/// Records the scroll events that it receives.
class Follower : public Tracked, public IPocketMoveWithScrollService {
 public:
  void Init() override {}
  void DeInit() override {}
  void OnScroll(int floor, float offset, float) override { ++told, last = {floor, offset}; }
  int told = 0;
  std::pair<int, float> last;
};

TEST_F(TowerSceneTest, SmallCameraMovesAreReportedOnHighFloors) {
  Open();
  Follower follower;
  scene->RegisterMoveService(&follower);
  VerticalVirtualCamera camera;
  camera.RegisterMoveService(&follower);
  camera.DoOutMoveWithScroll(90, 97, 440, 500);
  camera.DoOutMoveWithScroll(90, 97, 440, 500.5f);
  EXPECT_EQ(follower.told, 2);
  camera.DoOutMoveWithScroll(90, 97, 440, 500.5f);
  camera.DoOutMoveWithScroll(90, 97, 0, 600);
  EXPECT_EQ(follower.told, 2);

  scene->JumpToFloor(1);
  EXPECT_EQ(follower.last, std::pair(1, 310.0f)) << "the position above the floor is wrong";
}

TEST_F(TowerSceneTest, FloorShowsItsUnlockProgress) {
  Tower()->DEBUGSetSceneStepScore(180);
  Open();
  for (int place : {0, 1, 2}) AwaitRoomShown(place);
  for (const auto& [place, idle, hasGift] : {std::tuple{0, "idle1", true}, {1, "idle3", true}, {2, "idle4", false}}) {
    EXPECT_EQ(Cell(place)->LayerFloorSpine->AnimationName(), idle);
    EXPECT_EQ(Cell(place)->LayerCommonSpine->AnimationName(), idle);
    EXPECT_EQ(Cell(place)->LayerBonus->BonusNode->Object()->Active(), hasGift);
  }
  const auto skins = Cell(0)->LayerBonus->GiftSkins;
  EXPECT_EQ(Cell(0)->LayerBonus->BonusNode->SpriteOf(), skins[1]);
  EXPECT_EQ(Cell(1)->LayerBonus->BonusNode->SpriteOf(), skins[0]);
}

TEST_F(TowerSceneTest, LateLoadedRoomOrIconIsDropped) {
  const std::string rooms = "Prefabs/PocketBuilding/LayerAssets/pocket_building_{0}_SkeletonData";
  const auto known = GameAssetManager::LoadComponent<SkeletonData>(Format(rooms, "c"));
  const auto pot = GameAssetManager::LoadSprite("Texture/RepairIcon/Pot");
  ASSERT_TRUE(known && pot);
  Open(2);
  // The cell first asks for the room of floor 0 and then for that of floor 2. The room of floor 0 arrives later, and
  // must not be shown.
  Cell(0)->Init(0);
  Cell(0)->Init(2);
  EXPECT_EQ(Cell(0)->LayerFloorSpine->Data(), known);
  const auto gift = Cell(0)->LayerBonus;
  // The gift first asks for the icon of the rugs and then for that of the pots. The icon of the rugs must not be shown.
  gift->Init(true, "rugs", 0);
  gift->Init(true, "pots", 0);
  AwaitRoomShown(2);
  Frames(30);
  EXPECT_EQ(Cell(0)->LayerFloorSpine->Data(), known);
  EXPECT_EQ(gift->ItemIcon->SpriteOf(), pot);
}

TEST_F(TowerSceneTest, EachGiftOpeningCallsBackOnce) {
  Open();
  const auto gift = Cell(0)->LayerBonus;
  std::string opened;
  for (const char* name : {"a", "b"}) {
    gift->Init(true, "rugs", 0);
    gift->Open([&opened, name] { opened += name; });
    Frames(60);
    EXPECT_FALSE(gift->BonusNode->Object()->Active());
  }
  EXPECT_EQ(opened, "ab");
  gift->Init(true, "rugs", 0);
  gift->Open([&opened] { opened += "c"; });
  gift->Init(true, "pots", 0);
  EXPECT_EQ(opened, "abc") << "the callback was not called when the floor was removed";
  EXPECT_TRUE(gift->BonusNode->Object()->Active());
}

TEST_F(TowerSceneTest, SceneryAppearsWithItsFloorAndUnloadsAfterDelay) {
  Open();
  // Returns the x positions of the visible background elements, the slowest and farthest first.
  const auto seen = [&] {
    std::vector<int> places;
    for (const auto& element : scene->Object()->Child("Behind")->FindAllInTree<ScenePerspectiveElementBase>())
      if (element->AlphaCanvasGroup->Alpha() > 0.5f)
        places.push_back(ToInt(element->Object()->Get<Rectangle>()->AnchoredPosition().x));
    return places;
  };
  for (int floor : {2, 0}) {  // visits both floors, so that their elements are loaded
    scene->JumpToFloor(floor);
    ASSERT_TRUE(StepUntil([&] { return seen().size() == (floor ? 2 : 3); }, [this] { Frames(); }));
  }
  EXPECT_EQ(seen(), (std::vector{20, 10, 30}));
  const auto tree = scene->Object()->Child("Behind")->Child(0);
  EXPECT_EQ(tree->Get<Rectangle>()->AnchoredPosition().y, -20) << "the scenery does not follow the tower";

  scene->JumpToFloor(2);
  for (int frame = 0; frame < 40; ++frame) Frames();
  EXPECT_EQ(seen(), (std::vector{40, 30})) << "the wrong scenery was shown at the top";
  scene->JumpToFloor(0);
  Frames(30);
  EXPECT_EQ(seen(), (std::vector{20, 10, 30}));
  EXPECT_TRUE(tree) << "the scenery was removed too early";
  scene->JumpToFloor(2);
  Frames(90);
  EXPECT_FALSE(tree);
}

TEST_F(TowerSceneTest, SceneryLoadedWhileFloorIsHiddenAppearsOnReturn) {
  // Marks the first visit as done. On a first visit, the opening animation jumps to a floor.
  Tower()->RecordSceneEnter();
  Open(1);
  scene->JumpToFloor(2);
  const auto seen = [&] {
    return std::ranges::count_if(scene->Object()->Child("Behind")->FindAllInTree<ScenePerspectiveElementBase>(),
                                 [](const auto& element) { return element->AlphaCanvasGroup->Alpha() > 0.5f; });
  };
  ASSERT_TRUE(StepUntil([&] { return seen() == 2; }, [this] { Frames(); }));
  scene->JumpToFloor(0);
  EXPECT_TRUE(StepUntil([&] { return seen() == 3; }, [this] { Frames(); }));
}

TEST_F(TowerSceneTest, TappedResidentTakesSpeechBubbleAndHiddenIgnoresTaps) {
  Open();
  Frames(60);
  const auto fenn = Resident(0), wanda = Resident(1);
  const auto bubble = scene->Object()->Child("Bubble");
  const auto words = [&] { return bubble->Get<TextGraphic>()->Text(); };
  fenn->WalkSpeed = wanda->WalkSpeed = 0.001f;
  fenn->SelfHitAction();
  Frames(20);
  EXPECT_TRUE(words() == "Ouch!" || words() == "Hey!") << words();
  Press(wanda);
  EXPECT_EQ(&wanda->State(), &DummyStateHit1::Ins);
  EXPECT_FALSE(IsTalking(fenn)) << "two residents talk at the same time";
  Frames(15);
  EXPECT_GT(bubble->Get<CanvasGroup>()->Alpha(), 0);
  EXPECT_EQ(bubble->Get<Rectangle>()->AnchoredPosition().x, wanda->Object()->Get<Rectangle>()->AnchoredPosition().x);
  Frames(200);
  EXPECT_FALSE(IsTalking(wanda));
  EXPECT_EQ(bubble->Get<CanvasGroup>()->Alpha(), 0);

  // The resident is hit, so the animation "Speak" is due after "Hit". But then the resident's state changes, so "Speak"
  // must not start.
  fenn->SelfHitAction();
  fenn->SwitchNextState();
  Frames(70);
  EXPECT_NE(fenn->Spine->AnimationName(), "Speak");

  fenn->SwitchHideState();
  Press(fenn);
  EXPECT_FALSE(IsTalking(fenn));
}

}  // namespace
