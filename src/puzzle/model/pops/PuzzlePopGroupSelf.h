#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Pops a single piece, now or after a delay. If there is a `source` group, the hit has the damage of that group, and
/// spreads the same layers (for example grass).
class PuzzlePopGroupSelf : public PuzzlePopGroup {
 public:
  explicit PuzzlePopGroupSelf(PuzzleNodeInstance& trigger, bool forcePop = false, PuzzlePopGroup* source = nullptr,
                              float delay = 0);
  /// Returns the group even if it could not pop.
  static PuzzlePopGroupSelf* CreateAndPop(PuzzleNodeInstance& trigger, bool forcePop, PuzzlePopGroup* source = nullptr,
                                          float delay = 0);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;
  bool IsForcePop() const override;
  NodeType GetSourceTriggerType() const;

  FastVector2Int SourceCoord = FastVector2Int::Invalid;

 protected:
  void PutSourceStateInPopMethod() override;
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  void WaitPopDelay(Callback<void()> done);
  void Lock(Callback<void()> done);
  void PopInternal(const ::PopBlockList& list, Callback<void()> done);

  Link<PuzzlePopGroup> _triggerSouce;
  bool _forcePop;
  float _popDelay;
};
