#pragma once
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

/// Throws water whenever its hit points are used up, and never leaves.
class PuzzleNodeLauncherBase : public PuzzleNodeBasic {
 public:
  PuzzleNodeLauncherBase(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  bool CanSwitch() const override;

 protected:
  /// Also refills it. False when it has to wait.
  virtual bool Launch() = 0;
};

/// Throws drops onto pieces, all of them or none.
class PuzzleNodeLauncher : public PuzzleNodeLauncherBase {
 public:
  PuzzleNodeLauncher(const NodeKey& key, PuzzleBlockInstance& block);

 protected:
  bool Launch() override;

 private:
  static constexpr int Refill = 3;

  int _launchCount;
  IdleRetry _retry;
};

/// Throws one drop onto a cell, while the level needs more than there are.
class PuzzleNodeLauncher2 : public PuzzleNodeLauncherBase {
 public:
  PuzzleNodeLauncher2(const NodeKey& key, PuzzleBlockInstance& block);

  bool TakesHit(EliminateType type) const override;
  BlockList GetTargets() const;

 protected:
  bool Launch() override;

 private:
  BlockList FreeCells() const;

  PopableElementConfig _waterDropConfig{PopableElementType::WaterDrop2, 1};
};
