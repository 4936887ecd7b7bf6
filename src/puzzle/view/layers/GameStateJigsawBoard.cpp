/*
 * Shows the slots of a jigsaw, the pieces that fly into them, and the exit of the finished jigsaw.
 * Reset() leaves an empty slot whose sprite fits its neighbours. UpdateImage() flies the piece in,
 * and OnPieceArrived() lets it replace the picture of the slot. ShowFinishedJigsaw() gathers slots
 * and frame tiles under one new object, so that a single fade and a single scaling affect them
 * together. If `Render` is null, Reset() and UpdateImage() leave the pictures alone.
 */
#include "puzzle/view/layers/GameStateJigsawBoard.h"

#include "engine/files/text/Text.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "puzzle/elements/covers/PuzzleStateJigsawBoard.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/layers/CoverTiles.h"

namespace {
constexpr float FlightTime = 1.3f;
constexpr int RestingOrder = 91;
constexpr int FlyingOrder = 160;
constexpr PuzzleDir Sides[] = {PuzzleDir::Left, PuzzleDir::Up, PuzzleDir::Right, PuzzleDir::Down};

int ShapeOf(const PuzzleBlockInstance& block) {
  // The shadow goes into bit 4, after the bits of the four sides. A cell with a shadow and with
  // neighbours of its jigsaw on the left and right gets 16 + 1 + 4 = 21.
  int shape = SpliceUtility::HasShadow(&block) << std::size(Sides);
  for (size_t bit = 0; bit < std::size(Sides); ++bit) {
    const PuzzleBlockInstance* other = block.GetCoordNeighbour(Sides[bit]);
    if (other && other->IsJigsawBoardBlock() && other->JigsawBoardID == block.JigsawBoardID) shape |= 1 << bit;
  }
  return shape;
}

void MoveFrameToGroup(const PuzzleBlockInstance& block, int id, Ref<CanvasGroup> group) {
  for (PuzzleDir dir : {PuzzleDir::None, PuzzleDir::Up, PuzzleDir::Left, PuzzleDir::UpLeft}) {
    const PuzzleBlockInstance* anchor = block.GetCoordNeighbour(dir);
    if (!anchor) continue;
    const auto& pans = block.ParentBoard()->PanStateManager()->GameStateDic[anchor->Index];
    for (const std::string& name : PuzzleStateJigsawBoard::Pans) {
      auto pan = pans.Get(PanStateManager::GetAdjustedName(name, id)).As<GamePuzzleJigsawPan>();
      // Adjacent slots reach the same anchors: the left neighbour of one slot can itself be a slot
      // of the jigsaw. A tile may therefore already be in the group.
      if (!pan || pan->Object()->Parent() == group->Object()) continue;
      pan->Object()->SetParent(group->Object(), Keep::World);
      pan->HighlightSortingOrder(group);
    }
  }
}
}  // namespace

Ref<GameStateJigsawBoard> GameStateJigsawBoard::InCell(const PuzzleBlockInstance& block) {
  IPoppable* layer = block.PuzzleStatuses.Find(PopableElementType::JigsawBoard);
  return layer ? Link(layer->AsState())->SceneState.As<GameStateJigsawBoard>() : nullptr;
}

void GameStateJigsawBoard::Reset(int) {
  if (!Render) return;
  // An unfinished flight would go on moving the piece after the slot has been emptied.
  tweens::StopOf(Anim->Object());
  Anim->Object()->SetActive(false);
  image->SetEnabled(true);
  const PuzzleBlockInstance& block = *Link(logicState.As<PuzzleStateJigsawBoard>()->Owner());
  for (Ref<Image> picture : {Render, image, ShadowGroup->Get<Image>()})
    picture->SetSprite(PieceSprites[ShapeOf(block)]);
}

void GameStateJigsawBoard::Pop(int, Callback<void()>) { OnDead(); }

void GameStateJigsawBoard::UpdateImage(Vector3 position, Callback<void()> completion) {
  // Starts before `Render` is checked, so that the caller is also called back when there are no
  // pictures to move. If the view is gone by then, `completion` isn't called.
  PuzzleViews::After(FlightTime, [view = Ref(this), completion] {
    if (!view) return;
    view->OnPieceArrived();
    completion();
  });
  if (!Render) return;
  Anim->Object()->SetActive(true);
  ShadowGroup->SetActive(true);
  Sorter->SetSortingOrder(FlyingOrder);
  Anim->GetTransform()->SetPosition(position);
  tweens::MoveTo(Anim->Object(), {}, FlightTime, Space::Local).Eased(EaseKind::SineInOut);
}

void GameStateJigsawBoard::OnPieceArrived() {
  Looks::Sound(WwiseAudioManager::EventType::JigsawMove);
  if (!Render) return;
  ShadowGroup->SetActive(false);
  image->SetEnabled(false);
  Sorter->SetSortingOrder(RestingOrder);
}

void GameStateJigsawBoard::HighlightSortingOrder(Ref<CanvasGroup> group) {
  Object()->SetParent(group->Object(), Keep::World);
  Sorter->SetSortingOrder(RestingOrder + EliminateConfiguration::Instance()->JigsawBoardHighlight);
}

void GameStateJigsawBoard::ShowFinishedJigsaw(int id, const BlockList& blocks) {
  Ref<GameStateJigsawBoard> first = blocks.empty() ? nullptr : InCell(*blocks.front());
  if (!first || !first->Render) return;
  Ref<SceneObject> whole = SceneObject::Make(Format("JigsawGroup{0}", id), first->Object()->Parent());
  Ref<CanvasGroup> group = whole->Add<CanvasGroup>();
  Vector2 sum;
  for (const PuzzleBlockInstance* block : blocks) sum += block->SceneBlock->Centre;
  // The position must be set before the slots join the group. They keep their world positions when
  // they join, but a later move of the group would shift them. The mean of the cell centres
  // becomes the point around which the jigsaw grows: centres at x = 0 and x = 100 give 50.
  whole->GetTransform()->SetLocalPosition(sum / blocks.size());

  for (const PuzzleBlockInstance* block : blocks) {
    MoveFrameToGroup(*block, id, group);
    if (Ref<GameStateJigsawBoard> slot = InCell(*block)) slot->HighlightSortingOrder(group);
  }
  const EliminateConfiguration& look = *EliminateConfiguration::Instance();
  tweens::FadeTo(group, 0, look.JigsawBoardPopDelay).Eased(EaseKind::SineIn);
  tweens::ScaleTo(whole, look.JigsawBoardScale, look.JigsawBoardPopDelay);
}
