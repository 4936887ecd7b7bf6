#pragma once
#include <vector>

#include "engine/core/objects/SceneObject.h"

namespace engine {

/// Components gathered before something runs on them. What runs may gather others meanwhile, and change the tree:
/// memory stays until the frame is over. All batches share one list, so that gathering allocates nothing.
class ComponentBatch {
 public:
  ComponentBatch() : _begin(_gathered.size()) {}
  ComponentBatch(const ComponentBatch&) = delete;
  ~ComponentBatch() { _gathered.resize(_begin); }

  void Add(Component& component) { _gathered.push_back(&component); }
  /// In file order: parents before children, components as authored.
  template <class F>
  void AddTree(const SceneObject& tree, F wanted) {
    for (Component* component : tree._components)
      if (wanted(*component)) Add(*component);
    for (const SceneObject* child : tree._children) AddTree(*child, wanted);
  }
  template <class F>
  void Each(F step) const {
    for (size_t at = _begin, end = _gathered.size(); at < end; ++at) step(*_gathered[at]);
  }
  /// In the order of their classes, then in that of making, as in the frame.
  void Sort();

 private:
  size_t _begin;
  static inline std::vector<Component*> _gathered;
};

}  // namespace engine
