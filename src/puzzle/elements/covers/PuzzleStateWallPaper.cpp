/*
 * Turns hits on a sheet into peels. An ordinary hit only picks a direction, asks the
 * WallPaperManager and starts a PuzzlePopGroupWallPaper; PopSelf() then returns NotPop, so the hit
 * itself removes nothing. A later hit by such a peel group takes the sheet off through
 * RemoveSheet(). The manager holds the state of the sheets by cell, and InitGameState() registers
 * each sheet there. The corner tiles between sheets are worked out again when a sheet is added or
 * killed.
 */
#include "puzzle/elements/covers/PuzzleStateWallPaper.h"

#include "puzzle/elements/covers/WallPaperManager.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/pops/PuzzlePopGroupWallPaper.h"
#include "puzzle/model/pops/items/PuzzlePopGroupPlane.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupPower.h"
#include "puzzle/view/layers/GameStateWallPaperSpine.h"

PuzzleStateWallPaper::PuzzleStateWallPaper(NodeState s, int l, PuzzleBlockInstance* owner)
    : BlockPuzzleState(s, l, owner) {}

WallPaperManager& PuzzleStateWallPaper::Manager() const { return *_owner->ParentBoard()->WallManager(); }

void PuzzleStateWallPaper::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block,
                                         bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  SceneState->Reset(0);
  Manager().AddWallPaper(block);
  RefreshPan(block);
}

bool PuzzleStateWallPaper::CanMatch() const { return false; }

bool PuzzleStateWallPaper::CanSwitch() const { return false; }

bool PuzzleStateWallPaper::CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const {
  return !popMethod.IsItemPoping();
}

// ---- Hits.

PopedResult PuzzleStateWallPaper::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  PuzzlePopGroup& group = *popMethod.PoppingGroup;
  // This test must come before the others. Otherwise the hit by a peel group would be taken for a
  // new hit, and the sheet would not come off.
  if (auto* peel = dynamic_cast<PuzzlePopGroupWallPaper*>(&group)) {
    RemoveSheet(*peel);
    return {PopResult::Destroy};
  }
  if (group.GroupType() == PuzzlePopGroupType::Plane || dynamic_cast<PuzzlePopGroupPower*>(&group)) {
    // Recorded even if the manager then refuses the peel, unlike the directional hits below.
    RecordHit(popMethod);
    PeelByPlaneOrHammer(group);
    return {PopResult::NotPop};
  }
  // Without a trigger block the distance to the sheet is (0, 0), so a hit that has no direction
  // either peels Down.
  PuzzleBlockInstance& trigger = popMethod.TriggerBlock ? *popMethod.TriggerBlock : *_owner;
  PuzzleDir dir = group.GroupType() == PuzzlePopGroupType::FinalPop
                      ? PuzzleDir::Up
                      : Manager().GetPuzzleDir(trigger, *_owner, PuzzleDirUtility::PatternToOrientation(popMethod.Pat));
  // The strip has to start in this cell. If there is wallpaper on the cell behind it, the hit is
  // not recorded and has no effect.
  if (Manager().CanPop(*_owner, dir, false)) {
    RecordHit(popMethod);
    Peel(trigger, dir);
  }
  return {PopResult::NotPop};
}

void PuzzleStateWallPaper::RecordHit(const PuzzlePoppingMethod& popMethod) {
  _lastPopGroupID = popMethod.PoppingGroup->ID();
  _owner->LastPopInfo.RecordPopInfo(popMethod, *this);
}

void PuzzleStateWallPaper::RemoveSheet(const PuzzlePopGroupWallPaper& peel) {
  if (auto view = SceneState.As<GameStateWallPaperSpine>()) {
    view->FaceTo(peel.GetPuzzleDir());
    // The first sheet carries the roll, so its animation depends on the direction. The other
    // sheets share one animation.
    bool first = peel.GetFirstBlock() == _owner;
    view->Pop(first ? static_cast<int>(peel.GetPuzzleDir()) : GameStateWallPaperSpine::UnderTheRoll, nullptr);
  }
  Manager().Pop(*_owner);
}

void PuzzleStateWallPaper::OnKill() { RefreshPan(*_owner); }

void PuzzleStateWallPaper::PeelByPlaneOrHammer(PuzzlePopGroup& group) {
  PeelFromHere(PuzzleDir::None);
  auto* power = dynamic_cast<PuzzlePopGroupPower*>(&group);
  if (power && power->PuzzleItemTypeInGroup() == PuzzlePowerType::SuperHammer) PeelAllNeighbors();

  auto* plane = dynamic_cast<PuzzlePopGroupPlane*>(&group);
  if (!plane) return;
  // Each carried group spreads separately: an Area peels strips on all four sides, a group with a
  // straight orientation peels one.
  for (PuzzlePopGroup* carried : plane->CarryingPopGroups()) {
    auto* blast = dynamic_cast<PuzzlePopGroupPattern*>(carried);
    if (!blast) continue;
    if (blast->pattern == PopPattern::Area) PeelAllNeighbors();
    if (PuzzleDir dir = PuzzleDirUtility::PatternToOrientation(blast->pattern); IsStraight(dir)) SpreadToNeighbor(dir);
  }
}

void PuzzleStateWallPaper::PeelAllNeighbors() {
  for (PuzzleDir dir : StraightDirs) SpreadToNeighbor(dir);
}

void PuzzleStateWallPaper::SpreadToNeighbor(PuzzleDir dir) {
  PuzzleBlockInstance* next = _owner->GetCoordNeighbour(dir);
  if (auto* sheet = next ? dynamic_cast<PuzzleStateWallPaper*>(next->PuzzleStatuses.Find(PopableType())) : nullptr)
    sheet->PeelFromHere(dir);
}

void PuzzleStateWallPaper::PeelFromHere(PuzzleDir dir) {
  // Skips the check for wallpaper behind the cell. In a call from SpreadToNeighbor(), the cell
  // behind is the one that was hit, and its own sheet would block the strip.
  if (Manager().CanPop(*_owner, dir, true)) Peel(*_owner, dir);
}

void PuzzleStateWallPaper::Peel(PuzzleBlockInstance& trigger, PuzzleDir dir) {
  // If a whole strip of wallpaper is peeled off, the view of the first sheet shows the paper roll, and the pop group
  // stops the roll at the end of the strip. A single sheet has no roll, and its view is reused before the pop group
  // ends. So don't pass that view to the group.
  auto roll = IsStraight(dir) ? SceneState.As<GameStateWallPaperSpine>() : nullptr;
  PuzzlePopGroupWallPaper::CreateAndPop(roll, trigger, *_owner, dir);
}

// ---- Corner tiles.

void PuzzleStateWallPaper::RefreshPan(PuzzleBlockInstance& block) {
  // A tile belongs to the cell at its upper left, so these are the four anchors whose corner
  // touches this cell. For the cell (4, 4) they are (4, 4), (4, 5), (3, 4) and (3, 5).
  for (PuzzleDir dir : {PuzzleDir::None, PuzzleDir::Up, PuzzleDir::Left, PuzzleDir::UpLeft})
    if (PuzzleBlockInstance* anchor = block.GetCoordNeighbour(dir)) Reset(*anchor, "WallPaperPan");
}

void PuzzleStateWallPaper::Reset(PuzzleBlockInstance& anchor, const std::string& name) {
  constexpr PuzzleDir window[] = {PuzzleDir::None, PuzzleDir::Right, PuzzleDir::Down, PuzzleDir::DownRight};
  // A neighbour missing at the edge of the board counts as bare, so no tile appears there.
  bool closed = std::ranges::all_of(window, [&](PuzzleDir dir) {
    const PuzzleBlockInstance* block = anchor.GetCoordNeighbour(dir);
    return block && block->IsWallPaperStayingBlock();
  });
  PanStateManager& pans = *anchor.ParentBoard()->PanStateManager();
  if (closed)
    pans.GetGameState(anchor, name);
  else
    pans.RemoveGameState(anchor, name);
}
