#pragma once
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/elements/nodes/PuzzleNodeBasic.h"

/// Base class of the launchers. A launcher throws water drops each time its hit points are used up. It is never removed
/// from the board.
class PuzzleNodeLauncherBase : public PuzzleNodeBasic {
 public:
  PuzzleNodeLauncherBase(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopScene(PuzzlePoppingMethod& popMethod) override;
  bool CanSwitch() const override;

 protected:
  /// Throws the water and restores the hit points. Returns false if it has to wait for enough room.
  virtual bool TryLaunch() = 0;
};

/// A launcher that throws several drops onto pieces. If there aren't enough pieces for all drops, it throws none and
/// waits.
class PuzzleNodeLauncher : public PuzzleNodeLauncherBase {
 public:
  PuzzleNodeLauncher(const NodeKey& key, PuzzleBlockInstance& block);

 protected:
  bool TryLaunch() override;

 private:
  static constexpr int Refill = 3;

  int _launchCount;
  IdleRetry _retry;
};

/// A launcher that throws one drop onto a cell, as long as the level needs more drops.
class PuzzleNodeLauncher2 : public PuzzleNodeLauncherBase {
 public:
  PuzzleNodeLauncher2(const NodeKey& key, PuzzleBlockInstance& block);

  bool CanBeHitBy(EliminateType type) const override;
  /// Chooses a new random cell at each call. Returns an empty list if no drop can be thrown.
  BlockList GetTargets() const;

 protected:
  bool TryLaunch() override;

 private:
  BlockList FreeCells() const;

  PopableElementConfig _waterDropConfig{PopableElementType::WaterDrop2, 1};
};
