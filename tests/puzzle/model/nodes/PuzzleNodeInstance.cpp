/*
 * Follows pieces from their creation on a cell through locking, popping and counting to their
 * destruction. ExecuteKey puts a piece on a cell, the state machine of the piece decides which
 * changes are allowed, and the targets of the scene count down as pieces go. Further tests cover
 * the rules table, random draws and merges of special pieces.
 */
#include "content/GameAssetManager.h"
#include "puzzle/Level.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

using NodeTest = LevelTest;
using enum NodeStateId;

TEST_F(NodeTest, StartPiecesAreIdleAndLockedPiecesCannotPop) {
  OpenWithoutRefill("pieces\n  #\n  N");
  Frames();
  PuzzleNodeFSM& machine = *Node(1, 1)->FSM;
  EXPECT_TRUE(machine.IsInState(PreSetInScene) && machine.IsInState(Idle));
  EXPECT_FALSE(machine.DoUnLock());
  ASSERT_TRUE(machine.DoLock());
  // A refused transition returns false and leaves the piece locked, so these calls can be tried in
  // a row before the unlock.
  EXPECT_FALSE(machine.DoIdle() || machine.DoPop() || machine.DoDie() || Node(1, 1)->CanPop(EliminateType::Item));
  ASSERT_TRUE(machine.DoUnLock());
  EXPECT_TRUE(Node(1, 1)->CanPop(EliminateType::Item));
  ASSERT_TRUE(machine.DoIdle());
  EXPECT_FALSE(machine.IsInState(PreSetInScene));

  machine.PendingTransitionTo(Locked);
  // The piece should go to the state Locked in the next frame. This call replaces that transition by another one, which
  // is not allowed from Idle. So the piece must stay idle.
  machine.PendingTransitionTo(PreSetInScene);
  Frames();
  EXPECT_EQ(machine.CurrentStateID(), static_cast<int>(Idle));
  ASSERT_TRUE(machine.DoPop());
  // A popping piece can't die directly, but it can drop out, which ends in Dead and empties the
  // cell.
  EXPECT_FALSE(machine.DoDie());
  ASSERT_TRUE(machine.DoDropOut());
  EXPECT_TRUE(machine.IsInState(Dead));
  EXPECT_FALSE(Node(1, 1));
}

TEST_F(NodeTest, ReplacedPieceCountsUnlessReplacedSilently) {
  OpenWithoutRefill("targets Nut 5\npieces\n  # #\n  N N");
  Frames();
  NodeKey rock(NodeType::DogRock, NodeValue::Red);
  // The second argument makes the replacement silent: the target stays at 5 here, and falls to 4
  // below, where the argument is false. The rock doesn't take the colour of its key.
  EXPECT_EQ(Cell(1, 1).ExecuteKey(rock, true)->Value, NodeValue::None);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Nut), 5);
  Node(2, 1)->Lock();  // as if another blast would hit this piece in the next frames
  Cell(2, 1).ExecuteKey(rock, false)->Die();
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Nut), 4);
  EXPECT_FALSE(Cell(2, 1).ExecuteKey({static_cast<NodeType>(7), NodeValue::None}, true));
  Frames();
  EXPECT_EQ(Board().NodeHolder()->Nodes(), NodeList{Node(1, 1)});
  // This counter includes the rock that died, while the current one has only the rock still on the
  // board.
  EXPECT_EQ(Board().GetNodeTypeCount(NodeType::DogRock), 2);
  EXPECT_EQ(Board().GetCurrentNodeTypeCount(NodeType::DogRock), 1);
}

TEST_F(NodeTest, FlyingPieceLocksCellAndCountsOnArrival) {
  StartLevel(R"(
    targets Red 9
    pieces
      g b r y
      r r b g
      b y g g)");
  StartSwap({3, 3}, {3, 2});
  Await([] { return !Node(1, 2); });
  // The lock keeps other pieces out of the cell while its own piece flies to the target.
  EXPECT_TRUE(Cell(1, 2).IsLocked());
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Red), 9);
  Await([] { return Scene().GetTargetCount(GameTargetType::Red) < 9; });
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Red), 6);
}

TEST_F(NodeTest, ThreeHitBiscuitIsLoggedAndUsesExistingImage) {
  OpenWithoutRefill("pieces\n  #\n  _");
  PuzzleNodeInstance* biscuit = Cell(1, 1).ExecuteKey(NodeKey({NodeType::PropBlocker, NodeValue::None, 3}), true);
  EXPECT_TRUE(TakeLogged("Drawn [1,1]"));
  EXPECT_EQ(biscuit->HitPoint(), 3);
  EXPECT_EQ(biscuit->SceneNode->Object()->Name(), "PuzzleNodePropBlocker");
}

TEST_F(NodeTest, EveryPieceTypeHasRowInRulesTable) {
  for (int type = 0; type < static_cast<int>(NodeType::Count); ++type) {
    NodeInitProp prop(static_cast<NodeType>(type), NodeValue::None);
    // Types with nothing to load are left out. The lookup itself reports a missing row in the log.
    if (!NodeFactory::LoadNode(prop).empty()) NodeFactory::GetNodeBasicProp(prop.Type);
  }
  EXPECT_FALSE(TakeLogged("has no row"));
}

TEST_F(NodeTest, NextLevelUsesNewRulesOfAnUpdate) {
  OpenWithoutRefill("pieces\n  r");
  auto rules = Asset<NodeBasicPropList>::Make();
  rules->props = {{.NodeType = NodeType::Normal, .PopInterval = 7}};
  GameAssetManager::Instance()->AddCache(NodeFactory::PROP_FILE_PATH, rules.Held(), true);
  OpenWithoutRefill("pieces\n  r");
  EXPECT_EQ(Node(1, 1)->BasicProp.PopInterval, 7);
}

TEST_F(NodeTest, TheTwoStrongestSpecialPiecesDecideAMerge) {
  OpenWithoutRefill("pieces\n  # # # # # #\n  + - | @ % r");
  auto merge = [](int a, int b) { return NodeTypeUtils::TryMergeToItem(*Node(a, 1), {Node(a, 1), Node(b, 1)}); };
  // The board has only one cross, so it is passed twice to stand for a pair.
  EXPECT_EQ(merge(1, 1), NodeType::Merged_Cross_Cross);
  EXPECT_EQ(merge(1, 3), NodeType::Merged_HV1_Cross);
  EXPECT_EQ(merge(3, 2), NodeType::Merged_HV1);
  EXPECT_EQ(merge(4, 3), NodeType::Merged_HV3);
  EXPECT_EQ(merge(4, 5), NodeType::Merged_All_Changing);
  EXPECT_EQ(merge(5, 6), NodeType::None);
}

TEST_F(NodeTest, RandomDrawSkipsExcludedPiecesAndFavoursRareColours) {
  OpenWithoutRefill("pieces\n  #\n  N");
  NodeInitProp red(NodeType::Normal, NodeValue::Red), blue(NodeType::Normal, NodeValue::Blue);
  EXPECT_FALSE(NodeFactory::GetRandomProp({{red, 1}, {blue, 0}}, {red}));

  std::vector<LevelData::DropProp> even{{red, 1}, {blue, 1}};
  PlacedColours placed{{NodeValue::Red, 9}, {NodeValue::Blue, 1}};
  int blues = 0;
  for (int draw = 0; draw < 2000; ++draw) blues += NodeFactory::GetRandomProp(even, {}, &placed)->Prop == blue;
  // Equal weights alone would give about 1000 blues. Blue is rarer on the board, so 65% are
  // expected. The standard deviation is about 21, so 80 leaves room for almost four of them.
  EXPECT_NEAR(blues, 1300, 80);
}

TEST_F(NodeTest, LeavingLevelDestroysItsBoardAndPieces) {
  Open("pieces\n  N\n  _");
  Frames(3);
  // The nut may still be falling after three frames, so it can be in either cell.
  Ref<PuzzleNodeInstance> node = Node(1, 1) ? Node(1, 1) : Node(1, 2);
  Ref<PuzzleBoard> board = &Board();
  ASSERT_TRUE(node);
  Leave();
  EXPECT_FALSE(node || board);
}
