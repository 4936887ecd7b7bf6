#pragma once
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// When its last hit point is lost, the box throws the new pieces that the drop set of its cell (a list of pieces in
/// the level data) contains. Each of them replaces another piece on the board. If there aren't enough pieces to
/// replace, the box keeps its last hit point and waits.
class PuzzleNodeSurpriseBox : public PuzzleNodeInstance {
 public:
  PuzzleNodeSurpriseBox(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  /// True if the box stays on the board and gets its hit points back.
  virtual bool IsHard() const;

 private:
  int SprayCount() const;
  void Spray(const NodeList& targets);

  IdleRetry _retry;
  int _baseHp;
};

/// A surprise box that gets all its hit points back after each throw.
class PuzzleNodeJupiter : public PuzzleNodeSurpriseBox {
 public:
  PuzzleNodeJupiter(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsHard() const override;
};
