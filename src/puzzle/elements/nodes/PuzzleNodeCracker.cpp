/*
 * Pops in two stages. An ordinary hit that would use up the last hit points only starts a forced
 * pop of the piece itself, and this forced pop spreads to neighbouring crackers of the same preset
 * group. Weaker hits go straight to the base class.
 */
#include "puzzle/elements/nodes/PuzzleNodeCracker.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/nodes/GamePuzzleNodeCracker.h"

PuzzleNodeCracker::PuzzleNodeCracker(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeInstance(key, block) {
  Value = NodeValue::None;
}

// Even a forced pop needs hit points, so a used-up cracker can't pop again.
bool PuzzleNodeCracker::CanPop(const PuzzlePoppingMethod& popMethod, bool forcePop) const {
  return HitPoint() > 0 && (forcePop || PuzzleNodeInstance::CanPop(popMethod, false));
}

PopedResult PuzzleNodeCracker::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) {
  PuzzlePopGroup& group = *popMethod.PoppingGroup;
  // A pop group of the piece's own kind can also force the pop, even if `forcePop` is false.
  bool forced = forcePop || (group.GroupType() == PuzzlePopGroupType::PopSelf && group.CanPop() && group.IsForcePop());
  if (!CanPop(popMethod, forced)) return {PopResult::NotPop};
  if (forced) {
    // The neighbours are found through StayingBlock, so they are started before the piece takes
    // its full damage.
    PopNeighbour(popMethod, SceneNode.As<GamePuzzleNodeCracker>()->StepDelayC());
    DoDamage(MAX_DAMAGE);
  } else if (HitPoint() <= popMethod.Damage()) {
    // With 1 hit point and a damage of 1, this hit reports NotPop, because the new group does the
    // popping. With 3 hit points the hit goes on to the base class.
    PuzzlePopGroupSelf::CreateAndPop(*this, true, &group);
    Looks::Sound(WwiseAudioManager::EventType::CrackerPop4);
    return {PopResult::NotPop};
  }
  return PuzzleNodeInstance::PopSelf(popMethod, source, forced);
}

void PuzzleNodeCracker::PopNeighbour(const PuzzlePoppingMethod& popMethod, float delay) {
  BlockList chain = StayingBlock->GetActiveNeighbours(false);
  std::erase_if(chain, [this](const PuzzleBlockInstance* block) {
    const PuzzleNodeInstance* node = block->StayingNode;
    return !node || node->Type != NodeType::Cracker || !node->CanPop(EliminateType::SelfPop) ||
           block->PresetGroupID != StayingBlock->PresetGroupID;
  });
  // An earlier pop in this loop may have emptied a cell, so its piece is tested again.
  for (const PuzzleBlockInstance* block : chain)
    if (block->StayingNode)
      PuzzlePopGroupSelf::CreateAndPop(*block->StayingNode, true, popMethod.PoppingGroup.Get(), delay);
}
