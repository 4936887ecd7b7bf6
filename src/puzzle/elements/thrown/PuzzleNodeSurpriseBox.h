#pragma once
#include "puzzle/elements/nodes/IdleRetry.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// With its last hit it sprays the entries of its cell's drop set over the board. It holds that hit back until there is
/// a piece for each of them.
class PuzzleNodeSurpriseBox : public PuzzleNodeInstance {
 public:
  PuzzleNodeSurpriseBox(const NodeKey& key, PuzzleBlockInstance& block);

  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  virtual bool IsHard() const;

 private:
  int SprayCount() const;
  void Spray(const NodeList& targets);

  IdleRetry _retry;
  int _baseHp;
};

/// The box that is whole again after every spray.
class PuzzleNodeJupiter : public PuzzleNodeSurpriseBox {
 public:
  PuzzleNodeJupiter(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsHard() const override;
};
