#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// A piece pops by itself, now or after a delay. With a source it deals that group's damage and carries its layers.
class PuzzlePopGroupSelf : public PuzzlePopGroup {
 public:
  explicit PuzzlePopGroupSelf(PuzzleNodeInstance& trigger, bool forcePop = false, PuzzlePopGroup* source = nullptr,
                              float delay = 0);
  /// Gives the group also when it could not pop.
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
