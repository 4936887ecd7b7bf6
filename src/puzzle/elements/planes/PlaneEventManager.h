#pragma once
#include "puzzle/model/NodeType.h"

/// Tells the live event that counts special pieces of each one that goes off.
class PlaneEventManager : public Tracked {
 public:
  /// A colour-all piece counts only with canAll, for it reports twice.
  void CollectItem(NodeType type, Ref<Transform> src, bool canAll);
};
