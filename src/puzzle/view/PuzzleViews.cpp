#include "puzzle/view/PuzzleViews.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/play/run/GameMain.h"

namespace {

/// The view class of each prefab, for views without graphics. Prefabs that are not listed use the base class.
const Table<std::string, std::string> Classes = {{"PuzzleNodeNormal", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalCyan", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalYellow", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalGreen", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalBlue", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalRed", "GamePuzzleNodeNormal"},
                                                 {"PuzzleNodeNormalPurple", "GamePuzzleNodeNormal"},

                                                 {"PuzzleNodeItemCross", "GamePuzzleNodeItemCross"},
                                                 {"PuzzleNodeItemLine1", "GamePuzzleNodeItemLine1"},
                                                 {"PuzzleNodeItemArea3", "GamePuzzleNodeItemArea"},
                                                 {"PuzzleNodeItemAll", "GamePuzzleNodeItemAll"},
                                                 {"PuzzleNodeItemHV", "GamePuzzleNodeItemMergeHV"},
                                                 {"PuzzleNodeItemLineArea", "GamePuzzleNodeItemMergeLineArea"},
                                                 {"PuzzleNodeItemAA", "GamePuzzleNodeItemMergeAA"},
                                                 {"PuzzleNodeItemLineCross", "GamePuzzleNodeItemMergedLineCross"},
                                                 {"PuzzleNodeItemAreaCross", "GamePuzzleNodeItemMergedAreaCross"},
                                                 {"PuzzleNodeItemCrossCross", "GamePuzzleNodeItemMergedCrossCross"},
                                                 {"PuzzleNodeItemAllAll", "GamePuzzleNodeItemMergeAll"},

                                                 {"PuzzleNodeChocolate", "GamePuzzleNodeFoam"},
                                                 {"PuzzleNodeHardFoam", "GamePuzzleNodeHardFoam"},
                                                 {"PuzzleNodeJigsawPiece", "GamePuzzleNodeJigsawPiece"},
                                                 {"PuzzleNodeCherry", "GamePuzzleNodeCherry"},
                                                 {"PuzzleNodeSpice", "GamePuzzleNodeSpice"},
                                                 {"PuzzleNodeCake", "GamePuzzleNodeCake"},
                                                 {"PuzzleNodeNut", "GamePuzzleNodeNut"},
                                                 {"PuzzleNodePaint", "GamePuzzleNodePaint"},
                                                 {"PuzzleNodeLauncher", "GamePuzzleNodeLauncher"},
                                                 {"PuzzleNodeSurpriseBox", "GamePuzzleNodeSurpriseBox"},
                                                 {"PuzzleNodeJupiter", "GamePuzzleNodeJupiter"},
                                                 {"PuzzleNodeSnowMan", "GamePuzzleNodeSnowMan"},
                                                 {"PuzzleNodePCornBox", "GamePuzzleNodePCornBox"},
                                                 {"PuzzleNodePCornBar", "GamePuzzleNodePCornBar"},
                                                 {"PuzzleNodePCornPiece", "GamePuzzleNodePCornPiece"},
                                                 {"PuzzleNodeEmptyCherry", "GamePuzzleNodeCherry"},
                                                 {"PuzzleNodeRock", "GamePuzzleNodeDogRock"},
                                                 {"PuzzleNodeMusic", "GamePuzzleNodeMusicBox"},
                                                 {"PuzzleNodeMusicEmpty", "GamePuzzleNodeMusicBox"},
                                                 {"PuzzleNodeGift", "GamePuzzleNodeBlocker"},
                                                 {"PuzzleNodePropBlocker", "GamePuzzleNodeBlocker"},
                                                 {"PuzzleNodeBoulder", "GamePuzzleNodeBlocker"},
                                                 {"PuzzleNodeColorRocket", "GamePuzzleNodeColorRocket"},
                                                 {"PuzzleNodeDiscolorBall", "GamePuzzleNodeDiscolorBall"},
                                                 {"PuzzleNodeLight", "GamePuzzleNodeCracker"},

                                                 {"Ice", "GameStateIce"},
                                                 {"Jelly", "GameStateJelly"},
                                                 {"Chain", "GameStateChain"},
                                                 {"Brick", "GameStateBrick"},
                                                 {"FoodBag", "GameStateFoodBag"},
                                                 {"WallPaperFX", "GameStateWallPaperSpine"},
                                                 {"PuzzleStateJigsawBoard", "GameStateJigsawBoard"},
                                                 {"SpreadingIce", "GameStateSpreadingIce"},
                                                 {"WaterDrop", "GameStateWaterDrop"},
                                                 {"WaterDrop2", "GameStateWaterDrop2"},
                                                 {"SurpriseBoxDrop", "GameStateSurpriseBoxDrop"},
                                                 {"PaintDropCyan", "GameStatePaintDrop"},
                                                 {"PaintDropYellow", "GameStatePaintDrop"},
                                                 {"PaintDropGreen", "GameStatePaintDrop"},
                                                 {"PaintDropBlue", "GameStatePaintDrop"},
                                                 {"PaintDropRed", "GameStatePaintDrop"},
                                                 {"PaintDropPurple", "GameStatePaintDrop"}};

/// Views without graphics that are ready for reuse. They are pooled like drawn views, so that both kinds go through the
/// same resets.
struct HeadlessViewPool : Tracked {
  Table<std::string, std::vector<Ref<SceneObject>>> byName;
};

Ref<SceneObject> SpawnHeadless(const std::string& name) {
  for (auto& spares = LevelStore::Of<HeadlessViewPool>().byName[name]; !spares.empty();) {
    Ref<SceneObject> spare = spares.back();
    spares.pop_back();
    if (!spare) continue;  // the view was destroyed together with its board
    spare->SetActive(true);
    return spare;
  }
  Ref<SceneObject> object = SceneObject::Make(name);
  object->Add<HeadlessView>()->TemplateName = name;
  if (const std::string* type = Classes.Find(name)) object->Add(*type);
  return object;
}

}  // namespace

Ref<SceneObject> PuzzleViews::Spawn(const std::string& name) {
  Ref<SceneObject> drawn = Headless ? nullptr : GameMain::Instance()->LoadObject(name);
  return drawn ? drawn : SpawnHeadless(name);
}

void PuzzleViews::Despawn(Ref<SceneObject> object) {
  if (!object) return;
  Ref<HeadlessView> headless = object->Get<HeadlessView>();
  if (!headless) return GameMain::UnloadObject(object);
  if (!object->Active()) return;  // was already despawned
  object->SetActive(false);
  LevelStore::Of<HeadlessViewPool>().byName[headless->TemplateName].push_back(object);
}

void PuzzleViews::After(float seconds, Callback<void()> action) {
  if (action) FrameLogicTimer::Instance()->StartTimer(seconds, true, std::move(action));
}
