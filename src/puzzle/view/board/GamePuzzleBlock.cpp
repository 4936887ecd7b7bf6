#include "puzzle/view/board/GamePuzzleBlock.h"

#include "puzzle/elements/layers/PopableStatusFactory.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/layers/NodePuzzleState.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/board/GamePuzzlePanBlock.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {
std::string TemplateFor(NodeInitProp prop, const PuzzleBlockInstance& block) {
  if (prop.Type == NodeType::PropBlocker && prop.HitPoint > 2) {
    Log::Error("[Puzzle] {0} {1}: {2}", PuzzleGameMain::Instance()->Level->Data()->Name(), block.Coord.ToString(),
               NodeFactory::LoadNode(prop));
    prop.HitPoint = 2;
  }
  return NodeFactory::LoadNode(prop);
}
}  // namespace

Ref<GamePuzzleNode> GamePuzzleBlock::CreateGameNode(PuzzleNodeInstance& node, const NodeKey& key) {
  std::string name = TemplateFor(key.Prop, *BlockInstance);
  Ref<GamePuzzleNode> view = CreateGameNodeInternal(name)->Object()->Get<GamePuzzleNode>();
  node.BindSceneNode(view);
  GameMain::GamePuzzleScene()->SetMaterial(view->UsedMaterials, name);
  view->BindNodeInstance(node);
  Ref<SceneObject> layer = node.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::NODE_LAYER);
  if (view->Object()->Parent() != layer) view->Object()->SetParent(layer, Keep::Local);
  view->GetTransform()->SetLocalPosition(Centre);
  view->Reset();
  if (!key.GeneratingEff.empty() && key.GeneratingEff != NodeKey::LocalEffName)
    GamePuzzleEffect::PlayEffect(key.GeneratingEff, GetTransform()->Position(), 1);
  for (const PopableElementConfig& config : key.nodePopables) {
    NodePuzzleState* state = PopableStatusFactory::CreatePopable(config, node);
    if (node.PuzzleStatuses.Add(state))
      state->InitGameState(PopableStatusFactory::CreateGamePopable(config.Type, NodeValue::None), node, 0);
  }
  return view;
}

Ref<Transform> GamePuzzleBlock::CreateGameNodeInternal(const std::string& name) {
  return PuzzleViews::SpawnAs<GamePuzzleNode>(name)->GetTransform();
}

void GamePuzzleBlock::DoHighlight() {
  if (PanBlock) PanBlock->DoHighlight();
}
