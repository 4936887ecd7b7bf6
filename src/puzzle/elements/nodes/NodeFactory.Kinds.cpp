// The class and the view prefab of each type of piece.
#include "puzzle/model/nodes/NodeFactory.h"
#include "engine/files/text/Text.h"
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/elements/items/PuzzleItemNodeAllAll.h"
#include "puzzle/elements/items/PuzzleItemNodeLine.h"
#include "puzzle/elements/items/PuzzleItemNodeMergedLineArea.h"
#include "puzzle/elements/items/PuzzleItemNodeWithCross.h"
#include "puzzle/elements/large/PuzzleCombinedNode.h"
#include "puzzle/elements/large/PuzzlePartNode.h"
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"
#include "puzzle/elements/nodes/PuzzleNodeCherry.h"
#include "puzzle/elements/nodes/PuzzleNodeColorRocket.h"
#include "puzzle/elements/nodes/PuzzleNodeCracker.h"
#include "puzzle/elements/nodes/PuzzleNodeDiscolorBall.h"
#include "puzzle/elements/nodes/PuzzleNodeFoam.h"
#include "puzzle/elements/nodes/PuzzleNodeJigsawPiece.h"
#include "puzzle/elements/nodes/PuzzleNodePaint.h"
#include "puzzle/elements/nodes/PuzzleNodePropBlocker.h"
#include "puzzle/elements/thrown/PuzzleNodeLauncher.h"
#include "puzzle/elements/thrown/PuzzleNodeSurpriseBox.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/shapes/PuzzlePatternGroup.h"
#include "puzzle/play/run/GameMain.h"

namespace {

using enum NodeType;
using PatternGroup = PuzzlePatternGroup;
using Maker = std::function<PuzzleNodeInstance*(const NodeKey&, PuzzleBlockInstance&, const BlockList& subBlocks)>;

// The extra arguments are copied into the returned function and passed to the constructor after
// key and block, each time a piece is made. As<PuzzleItemNodeLine>(line) therefore keeps its own
// copy of `line`. The list of sub-blocks is ignored, so this maker only suits classes that don't
// need it.
template <class Node, class... More>
Maker As(More... more) {
  return [=](const NodeKey& key, PuzzleBlockInstance& block, const BlockList&) {
    return LevelStore::Make<Node>(key, block, more...);
  };
}

/// Returns a function that creates a piece which covers several cells.
template <class Node>
Maker MultiCellMaker() {
  // Nothing is captured here: the covered cells differ for each piece and arrive with the call.
  return [](const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks) {
    return LevelStore::Make<Node>(key, block, subBlocks);
  };
}

// Class and prefab are chosen independently. Cross and Merged_HV1_Cross share a class and its
// arguments but have different prefabs, while Launcher and Launcher2 share a prefab but have
// different classes.
struct NodeKind {
  Maker make;
  std::string view;
};

// The table is built on the first call and shared by all later ones. A type without an entry can't
// be created and has no prefab name on the board. FoodBag1 is such a type: it only appears in
// DropPictures.
const Table<NodeType, NodeKind>& Kinds() {
  // These keys are used by several entries: `line` by H1, V1 and Merged_HV1, `plus` by Cross,
  // Merged_HV1_Cross and Merged_Area3_Cross. A change to one of them changes all of its pieces.
  static const ItemKey line{PatternGroup::Offset1, PatternGroup::RangeUnimitedLine1},
      plus{PatternGroup::Offset3, PatternGroup::RangeCross3};
  // H1 and V1 have identical entries, so only the type in the NodeKey tells the two directions
  // apart. The same class can also serve pieces of different reach: Area3 and Merged_Area5 are
  // both PuzzleItemNodeInstance and differ in their ItemKey, with Offset5 and RangeCross5 against
  // Offset7 and RangeCross7. The entries with MultiCellMaker must be the same types that
  // NeedsParts() names.
  static const Table<NodeType, NodeKind> kinds = {
      {Normal, {As<PuzzleNodeNormal>(), "PuzzleNodeNormal"}},
      {DiscolorBall, {As<PuzzleNodeDiscolorBall>(), "PuzzleNodeDiscolorBall"}},
      {JigsawPiece, {As<PuzzleNodeJigsawPiece>(), "PuzzleNodeJigsawPiece"}},

      {Cross, {As<PuzzleItemNodeWithCross>(plus, PopPattern::Cross), "PuzzleNodeItemCross"}},
      {H1, {As<PuzzleItemNodeLine>(line), "PuzzleNodeItemLine1"}},
      {V1, {As<PuzzleItemNodeLine>(line), "PuzzleNodeItemLine1"}},
      {Area3,
       {As<PuzzleItemNodeInstance>(ItemKey{PatternGroup::Offset5, PatternGroup::RangeCross5}, PopPattern::Area),
        "PuzzleNodeItemArea3"}},
      {All, {As<PuzzleItemNodeAll>(), "PuzzleNodeItemAll"}},
      {Merged_HV1, {As<PuzzleItemNodeMergeLineLine>(line), "PuzzleNodeItemHV"}},
      {Merged_HV3,
       {As<PuzzleItemNodeMergedLineArea>(ItemKey{PatternGroup::Offset3, PatternGroup::RangeUnlimitedLine3}),
        "PuzzleNodeItemLineArea"}},
      {Merged_Area5,
       {As<PuzzleItemNodeInstance>(ItemKey{PatternGroup::Offset7, PatternGroup::RangeCross7}, PopPattern::Area),
        "PuzzleNodeItemAA"}},
      {Merged_HV1_Cross, {As<PuzzleItemNodeWithCross>(plus, PopPattern::Cross), "PuzzleNodeItemLineCross"}},
      {Merged_Area3_Cross, {As<PuzzleItemNodeWithCross>(plus, PopPattern::Cross), "PuzzleNodeItemAreaCross"}},
      {Merged_Cross_Cross,
       {As<PuzzleItemNodeWithCross>(ItemKey{PatternGroup::Offset3, PatternGroup::RangeArea3}, PopPattern::Area),
        "PuzzleNodeItemCrossCross"}},
      {Merged_All_All, {As<PuzzleItemNodeAllAll>(), "PuzzleNodeItemAllAll"}},

      {DropCollect, {As<PuzzleNodeBasic>(), "PuzzleNodeSpice"}},
      {LockedNone, {As<PuzzleNodeBasic>(), "PuzzleNodeCake"}},
      {Nut, {As<PuzzleNodeBasic>(), "PuzzleNodeNut"}},
      {Gift, {As<PuzzleNodeBasic>(), "PuzzleNodeGift"}},
      {MusicBox, {As<PuzzleNodeBasic>(), "PuzzleNodeMusic"}},
      {MusicBoxEmpty, {As<PuzzleNodeBasic>(), "PuzzleNodeMusicEmpty"}},
      {DogRock, {As<PuzzleNodeBasic>(), "PuzzleNodeRock"}},
      {Foam, {As<PuzzleNodeFoam>(), "PuzzleNodeChocolate"}},
      {HardFoam, {As<PuzzleNodeFoam>(), "PuzzleNodeHardFoam"}},
      {PropBlocker, {As<PuzzleNodePropBlocker>(), "PuzzleNodePropBlocker"}},
      {Cracker, {As<PuzzleNodeCracker>(), "PuzzleNodeLight"}},
      {Cherry, {As<PuzzleNodeCherry>(), "PuzzleNodeCherry"}},
      {EmptyCherry, {As<PuzzleNodeEmptyCherry>(), "PuzzleNodeEmptyCherry"}},
      {Paint, {As<PuzzleNodePaint>(), "PuzzleNodePaint"}},
      {ColorRocket, {As<PuzzleNodeColorRocket>(), "PuzzleNodeColorRocket"}},

      {Launcher, {As<PuzzleNodeLauncher>(), "PuzzleNodeLauncher"}},
      {Launcher2, {As<PuzzleNodeLauncher2>(), "PuzzleNodeLauncher"}},
      {SurpriseBox, {As<PuzzleNodeSurpriseBox>(), "PuzzleNodeSurpriseBox"}},
      {Jupiter, {As<PuzzleNodeJupiter>(), "PuzzleNodeJupiter"}},
      {SnowMan, {MultiCellMaker<PuzzleNodeSnowMan>(), "PuzzleNodeSnowMan"}},
      {SubSnowMan, {As<PuzzleSubSnowMan>(), "PuzzleNodeSubSnowMan"}},
      {Boulder, {MultiCellMaker<PuzzleNodeBoulder>(), "PuzzleNodeBoulder"}},
      {SubBoulder, {As<PuzzleSubBoulder>(), "PuzzleNodeSubSnowMan"}},
      {PCornBox, {MultiCellMaker<PuzzleNodePCornBox>(), "PuzzleNodePCornBox"}},
      {PCornBar, {MultiCellMaker<PuzzleNodePCornBar>(), "PuzzleNodePCornBar"}},
      {PCornPiece, {As<PuzzleNodePCornPiece>(), "PuzzleNodePCornPiece"}},
      {SubPCornBox, {As<PuzzleSubPCornBox>(), "PuzzleNodeSubPCorn"}},
      {SubPCornBar, {As<PuzzleSubPCornBar>(), "PuzzleNodeSubPCorn"}}};
  return kinds;
}

// Paint and JigsawPiece reuse the prefab name they have on the board, and the other entries have
// names of their own ending in "_g". H1 and V1 share one picture. Normal and MusicBox are missing
// because LoadDropNode() builds their names before it looks here.
const Table<NodeType, std::string> DropPictures = {{Nut, "PuzzleNodeNut_g"},
                                                   {PropBlocker, "PuzzleNodePropBlocker_g"},
                                                   {Cross, "PuzzleNodeItemCross_g"},
                                                   {H1, "PuzzleNodeItemLine_g"},
                                                   {V1, "PuzzleNodeItemLine_g"},
                                                   {Area3, "PuzzleNodeItemArea3_g"},
                                                   {All, "PuzzleNodeItemAll_g"},
                                                   {Paint, "PuzzleNodePaint"},
                                                   {FoodBag1, "PuzzleNodeItemFoodBag1_g"},
                                                   {FoodBag2, "PuzzleNodeItemFoodBag2_g"},
                                                   {JigsawPiece, "PuzzleNodeJigsawPiece"}};

}  // namespace

// Returns null for a type without an entry in Kinds(), so callers must be ready for that.
// `subBlocks` only matters for pieces that cover several cells, and the other makers ignore it.
Link<PuzzleNodeInstance> NodeFactory::CreateNodeInstance(const NodeKey& key, PuzzleBlockInstance& block,
                                                         const BlockList& subBlocks) {
  GameMain::Instance()->AddToUnImportantPool(key.Prop.Type);
  // The type is recorded before the lookup, so the board also learns of types for which no piece
  // can be made.
  block.ParentBoard()->AddNodeType(key.Prop.Type);
  const NodeKind* kind = Kinds().Find(key.Prop.Type);
  return kind ? kind->make(key, block, subBlocks) : nullptr;
}

// These are the four types whose makers pass on the covered cells. A new piece of this sort must
// be added both here and with MultiCellMaker in Kinds().
bool NodeFactory::NeedsParts(NodeType type) {
  return type == SnowMan || type == Boulder || type == PCornBox || type == PCornBar;
}

std::string NodeFactory::LoadNode(const NodeInitProp& prop) {
  // There is no prefab with this name. The log shows the name to the level's designer: "remove the old biscuit with
  // three hit points from this level".
  if (prop.Type == PropBlocker && prop.HitPoint > 2) return "去除该关卡的老三血曲奇";
  // This lookup comes after the check above because PropBlocker has an entry. With two hit points
  // or fewer it gets its usual prefab, and with three it never reaches the table.
  const NodeKind* kind = Kinds().Find(prop.Type);
  if (!kind) return {};
  // Only normal pieces have a prefab for each colour. A normal piece with the value None gets
  // plain "PuzzleNodeNormal", and a Nut gets "PuzzleNodeNut" whatever its value is.
  return prop.Type == Normal && prop.Value != NodeValue::None ? kind->view + ToText(prop.Value) : kind->view;
}

// Normal pieces look the same as on the board. Music boxes have a picture for each number of hit
// points: 3 gives "PuzzleNodeMusicBox_3", while the board uses "PuzzleNodeMusic" for any number.
std::string NodeFactory::LoadDropNode(const NodeInitProp& prop) {
  if (prop.Type == Normal) return LoadNode(prop);
  if (prop.Type == MusicBox) return "PuzzleNodeMusicBox_" + ToText(prop.HitPoint);
  // Types without a picture of their own, such as Gift or Cherry, fall back to the spice picture,
  // so the result is never empty here.
  return DropPictures.Get(prop.Type, "PuzzleNodeSpice_g");
}
