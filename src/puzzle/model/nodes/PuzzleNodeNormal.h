#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

namespace LevelData {
struct DropProp;
}

/// A normal coloured piece. It looks for a match whenever it becomes idle, which is how a cascade continues.
class PuzzleNodeNormal : public PuzzleNodeInstance {
 public:
  PuzzleNodeNormal(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsNormalNode() const override;
  /// False until the piece has looked for a match. Otherwise the player could lose the level although a match is about
  /// to pop.
  bool IsBlockIdle() const override;
  void CheckPop() override;

 protected:
  /// Picks a random colour. Used for pieces whose key has no colour, and for pieces that change their colour. Returns
  /// None if no colour is allowed.
  static NodeValue GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                  const std::vector<LevelData::DropProp>& dropPropList);

  bool _looksForMatch = false;  // the piece still has to look for a match

 private:
  void CheckPopLater();
  /// Pops the match that this piece completes, if there is one.
  void CheckPopInternal();

  int _matchTimer = 0;  // id of the timer after which the piece looks for a match
};
