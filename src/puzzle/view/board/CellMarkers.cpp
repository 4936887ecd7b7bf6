#include "puzzle/view/board/CellMarkers.h"

#include "engine/draw/particles/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "ui/UIUtilityManager.h"

namespace {

/// Turns a marker to a direction. The picture of an unrotated marker points down.
void Turn(Transform& marker, PuzzleDir dir) {
  if (IsStraight(dir)) marker.SetLocalAngles({0, 0, -90.f * static_cast<int>(dir)});
}

PuzzleDir EntryDirection(const std::vector<DroppingPriority>& ways) {
  if (ways.size() > 1 && ways[0].Dir() == PuzzleDir::TeleportFrom) return ways[1].Dir();
  return !ways.empty() && IsStraight(ways[0].Dir()) ? ways[0].Dir() : PuzzleDir::Up;
}

}  // namespace

void GameBlockDropCollect::Init(PuzzleBlockInstance& block) {
  PuzzleDir side = EntryDirection(block.DropNodeFinder->DropInPriority());
  _effectForUp->SetActive(side == PuzzleDir::Up);
  _effectForDown->SetActive(side == PuzzleDir::Down);
  _effectForLeft->SetActive(side == PuzzleDir::Left);
  _effectForRight->SetActive(side == PuzzleDir::Right);
}

void GameBlockGenerator::Init(PuzzleBlockInstance& block) {
  block.GeneratorBlock = this;
  const auto& ways = block.DropNodeFinder->DropOutPriority();
  if (auto way = std::ranges::find(ways, DropPriorityType::High, &DroppingPriority::Priority); way != ways.end())
    Turn(*RotateGroup, way->Dir());

  std::vector<NodeInitProp> types = block.NodeGenerator->GetHighlightTypes();
  OneItemGroup->SetActive(types.size() == 1);
  TwoItemGroup->SetActive(types.size() > 1);
  if (types.size() == 1) SetImage(types[0], OneItem);
  for (size_t i = 0; types.size() > 1 && i < TwoItems.size(); ++i) SetImage(types[i % 2], TwoItems[i]);
  for (Ref<SceneObject> group : {OneItemGroup, TwoItemGroup}) group->GetTransform()->SetRotation({});
  GameMain::GamePuzzleScene()->SetMaterial(UsedMaterials, Object()->Name());
}

void GameBlockGenerator::SetImage(const NodeInitProp& prop, Ref<Image> image) {
  image->SetSprite(UIUtilityManager::GetTemplateSprite("Puzzle/" + NodeFactory::LoadDropNode(prop)));
  image->SetEnabled(static_cast<bool>(image->SpriteOf()));
}

void GameBlockGenerator::OnNodeDropping() {
  BoxAnim->Raise("Down");
  Looks::Sound(WwiseAudioManager::EventType::DropBoxStartDrop);
}

void GameBlockVeil::OnFrame() {
  constexpr float FadeTime = 0.5f;
  if (!Block) return;
  bool dim = !Block->IsCurrentBlock() && !GameMain::GamePuzzleScene()->IsNavigating();
  _shade->SetAlpha(MoveTowards(_shade->Alpha(), dim ? 1 : 0, Clock::Delta() / FadeTime));
}

void GamePuzzleTelepotBlock::Setup(bool isIn, PuzzleDir dir) {
  FXIn->SetActive(isIn);
  FXOut->SetActive(!isIn);
  Rotate(isIn ? FXIn : FXOut, isIn ? dir : PuzzleDirUtility::GetOppositeDir(dir));
}

void GamePuzzleTelepotBlock::Rotate(Ref<SceneObject> effect, PuzzleDir dir) { Turn(*effect->GetTransform(), dir); }

void GamePuzzleTelepotBlock::PlayTeleportingFX(bool isIn) { (isIn ? FXComing : FXOuting)->Play(); }
