#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

namespace LevelData {
struct DropProp;
}

/// The coloured piece. It looks for a match whenever it comes to rest, which is how cascades go on.
class PuzzleNodeNormal : public PuzzleNodeInstance {
 public:
  PuzzleNodeNormal(const NodeKey& key, PuzzleBlockInstance& block);

  bool IsNormalNode() const override;
  /// Only after the look: a level must not be lost while a match is still to be found.
  bool IsBlockIdle() const override;
  void CheckPop() override;

 protected:
  /// For who gets no colour by his key, or changes it. None when there is no other.
  static NodeValue GetRandomValue(const std::vector<NodeInitProp>& notAccept,
                                  const std::vector<LevelData::DropProp>& dropPropList);

  bool _looksForMatch = false;  // from the moment that one is possible

 private:
  void CheckPopLater();
  void CheckPopInternal();

  int _look = 0;  // its timer
};
