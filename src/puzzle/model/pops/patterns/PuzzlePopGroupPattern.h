#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/model/pops/patterns/BlastEffect.h"

/// Hits the cells of a pattern step by step from the trigger outwards, and holds them still until then. The name
/// chooses timings and blast in the elimination settings.
class PuzzlePopGroupPattern : public PuzzlePopGroup {
 public:
  PuzzlePopGroupPattern(const std::string& name, EliminateType eliminateType, PuzzleBlockInstance& triggerBlock,
                        PopPattern pat, const std::vector<int>& offset, const std::vector<int>& range);

  bool CanPop() override;
  bool NeedPlayPopAnim() const override;
  /// From the start of the group to the step of this cell.
  float GetDelayTime(PuzzleBlockInstance& block) const;
  float GetPopDelayTime() const;

  PopPattern pattern;

 protected:
  void PutSourceStateInPopMethod() override;
  void StartPop() override;
  virtual void PreparePop();
  /// False when something stopped a line, in the cell that lastBlock then names.
  virtual bool PopOneStep(const ::PopBlockList& list, PuzzleBlockInstance*& lastBlock);
  virtual void OnPopFinish();
  /// Whether the cell obstructs.
  virtual bool SinglePop(PuzzleBlockInstance& block, BlastType blastType);
  /// The hit, with this group's pattern.
  PuzzlePoppingMethod InPattern(PuzzlePoppingMethod hit) const;

  float mStepDelay = 0;

 private:
  void GetPopListInfo();
  Routine ExecutePop();
  bool PopFirstNode(PuzzleBlockInstance& block);
  void SinglePopExtra(PuzzleBlockInstance& block, BlastType blastType);
  bool ShouldPlayBlastAnimation(PuzzleNodeInstance& node, bool shouldPop) const;
  static bool IsInFivePop(PuzzleNodeInstance& node);

  BlastEffect _blastEffect;
  std::vector<int> patOffset;
  std::vector<int> patRange;
  float _delayBeforePop = 0;
  float _delayBeforeUnlock = 0;
  BlockList _lockedBlocks;  // not popped yet
};
