#pragma once
#include "puzzle/model/NodeType.h"

/// Sends an event for each special piece that pops. A live event counts them.
class PlaneEventManager : public Tracked {
 public:
  /// This function can be called twice for one rainbow ball. Only the call with `canAll` sends an event.
  void CollectItem(NodeType type, Ref<Transform> src, bool canAll);
};
