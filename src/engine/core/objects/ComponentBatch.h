#pragma once
#include <vector>

#include "engine/core/objects/SceneObject.h"

namespace engine {

/// A list of components that is collected before calling a function on each of them. The functions can change the
/// object tree and collect other batches. Destroyed components stay in memory until the next frame, so the pointers
/// stay valid. All batches share one vector, so they don't allocate.
class ComponentBatch {
 public:
  ComponentBatch() : _begin(_gathered.size()) {}
  ComponentBatch(const ComponentBatch&) = delete;
  ~ComponentBatch() { _gathered.resize(_begin); }

  void Add(Component& component) { _gathered.push_back(&component); }
  /// Searches an object and everything below it, in the order of the object tree. Adds the components for which
  /// `wanted` returns true.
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
  /// Sorts the components by the FrameOrder of their classes, then by age. Frame steps have the same order.
  void Sort();

 private:
  size_t _begin;
  static inline std::vector<Component*> _gathered;
};

}  // namespace engine
