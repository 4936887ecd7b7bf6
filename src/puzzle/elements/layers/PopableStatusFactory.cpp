/*
 * Turns a layer type from the level data into a layer object, and in a separate step into the view
 * that shows it. Layers of cells come from a switch. Layers of pieces go through two overloads,
 * where the one with a config handles the food bag itself and passes water drops on to the one
 * that takes only a type. The prefab names are in a table of their own, so a new layer with a view
 * needs both a creation branch and a table entry.
 */
#include "puzzle/elements/layers/PopableStatusFactory.h"

#include "engine/files/text/Text.h"
#include "puzzle/elements/covers/Popsicle.h"
#include "puzzle/elements/covers/PuzzleStateFoodBag.h"
#include "puzzle/elements/covers/PuzzleStateJigsawBoard.h"
#include "puzzle/elements/covers/PuzzleStateWallPaper.h"
#include "puzzle/elements/layers/Brick.h"
#include "puzzle/elements/layers/Chain.h"
#include "puzzle/elements/layers/Grass.h"
#include "puzzle/elements/layers/Ice.h"
#include "puzzle/elements/layers/Jelly.h"
#include "puzzle/elements/spreading/SpreadingIce.h"
#include "puzzle/elements/thrown/PuzzleStateSpray.h"
#include "puzzle/elements/thrown/PuzzleStateWaterDrop.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/layers/NodePuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/layers/GamePuzzleState.h"

using Layer = PopableElementType;

namespace {

// The owner's type is deduced, so the same helper serves cells and pieces. Each layer starts in
// NodeState::None.
template <class Kind, class Owner>
Kind* Make(int life, Owner& owner) {
  return LevelStore::Make<Kind>(NodeState::None, life, &owner);
}

/// Layers that are only allowed on normal pieces, with the error message for the level's designer.
const Table<Layer, std::string> OnPlainPiecesOnly = {
    {Layer::WaterDrop, "配置错误:未能将水滴配置在普通珠子上"},
    {Layer::PaintDrop, "配置错误:未能将油漆滴配置在普通珠子上"},
    {Layer::SurpriseBoxDrop, "配置错误:未能将惊喜盒喷溅配置在普通珠子上"}};

// Grass and NoHidden have no entry, so they get no view here although the factory can create the
// layers.
const Table<Layer, std::string> Templates = {{Layer::Chain, "Chain"},
                                             {Layer::Ice, "Ice"},
                                             {Layer::WallPaper, "WallPaperFX"},
                                             {Layer::Hidden, "SubPopsicle"},
                                             {Layer::Jelly, "Jelly"},
                                             {Layer::WaterDrop, "WaterDrop"},
                                             {Layer::Brick, "Brick"},
                                             {Layer::FoodBag, "FoodBag"},
                                             {Layer::PaintDrop, "PaintDrop"},
                                             {Layer::SurpriseBoxDrop, "SurpriseBoxDrop"},
                                             {Layer::JigsawBoard, "PuzzleStateJigsawBoard"},
                                             {Layer::SpreadingIce, "SpreadingIce"},
                                             {Layer::WaterDrop2, "WaterDrop2"}};

}  // namespace

// Only Chain, Ice, Jelly, Brick and SpreadingIce take their life from the config: Ice with Param 2
// starts with life 2. The other layers get a fixed 0, or 1 for WaterDrop2, whatever Param says.
BlockPuzzleState* PopableStatusFactory::CreatePopable(const PopableElementConfig& config, PuzzleBlockInstance& block) {
  GameMain::Instance()->AddToUnImportantPool(config.Type);
  switch (config.Type) {
    case Layer::Grass:
      return Make<Grass>(0, block);
    case Layer::Chain:
      return Make<Chain>(config.Param, block);
    case Layer::Ice:
      return Make<Ice>(config.Param, block);
    case Layer::NoHidden:
      return Make<NoHidden>(0, block);
    case Layer::Jelly:
      return Make<Jelly>(config.Param, block);
    case Layer::Brick:
      return Make<Brick>(config.Param, block);
    case Layer::WallPaper:
      return Make<PuzzleStateWallPaper>(0, block);
    case Layer::Hidden:
      return Make<SubPopsicle>(0, block);
    case Layer::JigsawBoard:
      return Make<PuzzleStateJigsawBoard>(0, block);
    case Layer::SpreadingIce:
      return Make<SpreadingIce>(config.Param, block);
    case Layer::WaterDrop2:
      return Make<PuzzleStateWaterDrop2>(1, block);
    default:
      return nullptr;
  }
}

// Param only counts for the food bag. A water drop always starts with life 1, because the overload
// for types sets it. PaintDrop and SurpriseBoxDrop return null here, even though that overload can
// create them.
NodePuzzleState* PopableStatusFactory::CreatePopable(const PopableElementConfig& config, PuzzleNodeInstance& node) {
  GameMain::Instance()->AddToUnImportantPool(config.Type);
  if (config.Type == Layer::FoodBag) return Make<PuzzleStateFoodBag>(config.Param, node);
  return config.Type == Layer::WaterDrop ? CreatePopable(config.Type, node) : nullptr;
}

NodePuzzleState* PopableStatusFactory::CreatePopable(PopableElementType type, PuzzleNodeInstance& node) {
  // The table of messages is also the list of accepted types, so a type without a message is
  // turned away without a log entry.
  const std::string* note = OnPlainPiecesOnly.Find(type);
  if (!note) return nullptr;
  if (node.Type != NodeType::Normal) {
    Log::Error("{0}", *note);
    return nullptr;
  }
  if (type == Layer::WaterDrop) return Make<PuzzleStateWaterDrop>(1, node);
  if (type == Layer::PaintDrop) return Make<PuzzleStatePaintDrop>(1, node);
  // Only SurpriseBoxDrop is left at this point. A type added to OnPlainPiecesOnly needs its own
  // line above, or it would become a surprise box drop.
  return Make<PuzzleStateSurpriseBoxDrop>(1, node);
}

// Paint drops have a prefab for each colour, so the colour's text is added to the name. For other
// types the colour has no effect.
std::string PopableStatusFactory::PrefabNameOf(PopableElementType type, NodeValue colour) {
  const std::string name = Templates.Get(type);
  return type == Layer::PaintDrop ? name + ToText(colour) : name;
}

Ref<GamePuzzleState> PopableStatusFactory::CreateGamePopable(PopableElementType type, NodeValue colour) {
  const std::string name = PrefabNameOf(type, colour);
  return name.empty() ? nullptr : PuzzleViews::SpawnAs<GamePuzzleState>(name);
}
