#pragma once
#include <utility>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

class Component;
class SceneObject;
class ValueCopy;

/// Copies an object with everything below it. Copies the current values of all fields that content files can set; all
/// other fields have their defaults. References to copied objects become references to their copies. References to
/// other objects stay the same.
class TreeCopy {
 public:
  static constexpr std::string_view AfterLoad = "OnAfterLoad";
  /// Returns the copy. It is in no scene yet, and its components have not woken.
  static SceneObject* Of(const SceneObject& original);

  /// While a tree is being copied: if `original` is an object or component in this tree, returns its copy. Otherwise
  /// returns `original`.
  static Tracked* CopyOrOriginal(Tracked* original);

 private:
  friend class ValueCopy;
  void CopyWithoutFields(const SceneObject& original, SceneObject& copy, SceneObject* parent);
  void CopyAllFields();

  std::vector<std::pair<Component*, Component*>> _components;  // pairs of original and copy
  /// Copied components whose OnAfterLoad() must still be called.
  std::vector<std::pair<const TypeInfo*, void*>> _awaitingAfterLoad;
};

}  // namespace engine
