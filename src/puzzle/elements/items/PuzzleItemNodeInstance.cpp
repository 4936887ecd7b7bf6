#include "puzzle/elements/items/PuzzleItemNodeInstance.h"

#include "framework/timers/PuzzleTimer.h"
#include "puzzle/elements/planes/PlaneEventManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupItem.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNodeItem.h"
#include "ui/tutorial/TutorialBlackBoard.h"

PuzzleItemNodeInstance::PuzzleItemNodeInstance(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey,
                                               PopPattern pattern)
    : PuzzleNodeInstance(key, block),
      Offset(std::move(itemKey.Offset)),
      Range(std::move(itemKey.Range)),
      Pattern(pattern),
      ItemInitTime(PuzzleTimer::time()) {}

// A new special piece can't be hit for a short time. Otherwise the pop that created it would also destroy it.
bool PuzzleItemNodeInstance::IsJustCreated() const {
  return PuzzleTimer::time() <= ItemInitTime + BasicProp.PopInterval;
}

bool PuzzleItemNodeInstance::CanPop(const PuzzlePoppingMethod& popMethod, bool) const {
  // The player may swap a new special piece immediately. Then the piece itself is the trigger of the pop.
  const bool isTrigger = popMethod.PoppingGroup->Trigger() == this;
  return (isTrigger || !IsJustCreated()) && PuzzleNodeInstance::CanPop(popMethod, false);
}

bool PuzzleItemNodeInstance::CanBeHitBy(EliminateType type) const {
  // For a plane, ignore whether the piece is new: when the plane arrives, the piece will not be new any more.
  const bool takesTime = type == EliminateType::Item;
  return (takesTime || !IsJustCreated()) && PuzzleNodeInstance::CanBeHitBy(type);
}

PopedResult PuzzleItemNodeInstance::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  PopedResult result = PuzzleNodeInstance::PopSelf(popMethod, source, forcePop);
  if (result.popResult == PopResult::Destroy)
    PuzzleGameMain::PuzzleScene()->PlaneEventMag()->CollectItem(Type, SceneNode->GetTransform(), false);
  return result;
}

void PuzzleItemNodeInstance::PopScene(PuzzlePoppingMethod& popMethod) {
  _popBlock = StayingBlock;
  _popView = SceneNode.As<GamePuzzleNodeItem>();
  PuzzleNodeInstance::PopScene(popMethod);
  TriggerItemPop();
}

void PuzzleItemNodeInstance::TriggerItemPop() {
  LevelStore::Make<PuzzlePopGroupItem>(ItemName(), CurrentOrLastBlock(), Pattern, Offset, Range)->Pop();
}

PuzzleBlockInstance& PuzzleItemNodeInstance::CurrentOrLastBlock() const {
  if (!StayingBlock && !_popBlock) throw MissingObject();
  return StayingBlock ? *StayingBlock : *_popBlock;
}

Ref<GamePuzzleNodeItem> PuzzleItemNodeInstance::CurrentOrLastView() const {
  return SceneNode ? SceneNode.As<GamePuzzleNodeItem>() : _popView;
}

std::string PuzzleItemNodeInstance::ItemName() const { return CurrentOrLastView()->ItemName(); }

void PuzzleItemNodeInstance::DoSwitchStart() { SceneNode->DoSwitchAnimationStart(); }

void PuzzleItemNodeInstance::DoDoubleClick(Callback<void()> finishAction) { SceneNode->DoDoubleClick(finishAction); }

bool PuzzleItemNodeInstance::CanDoubleClickPop() const {
  return !TutorialBlackBoard::Instance()->HasFlag("DISABLE_DOUBLE_CLICK");
}

bool PuzzleItemNodeInstance::IsItemNode() const { return true; }
