#include "engine/core/objects/ComponentBatch.h"

namespace engine {

void ComponentBatch::Sort() {
  std::sort(_gathered.begin() + _begin, _gathered.end(), [](const Component* a, const Component* b) {
    return std::pair(a->_class->FrameOrder(), a->Id()) < std::pair(b->_class->FrameOrder(), b->Id());
  });
}

}  // namespace engine
