#include "engine/draw/Visual.h"

#include "engine/draw/Camera.h"

namespace engine {
namespace {
std::vector<Visual*>& List() {
  static std::vector<Visual*> list;
  return list;
}
}  // namespace

const std::vector<Visual*>& Visual::All() { return List(); }

void Visual::OnEnabled() {
  _index = List().size();
  List().push_back(this);
}

void Visual::OnDisabled() {
  List()[_index] = List().back();
  List()[_index]->_index = _index;
  List().pop_back();
}

bool Visual::ShouldBeDrawnBy(const Camera& camera) const { return camera.Mask() >> Object()->Layer() & 1; }

}  // namespace engine
