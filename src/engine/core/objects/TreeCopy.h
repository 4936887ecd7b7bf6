#pragma once
#include <utility>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

class Component;
class SceneObject;
class ValueCopy;

/// One copy of an object tree under way: what content has set is taken over as it stands, all other state starts
/// afresh. References inside the tree point into the copy, those that leave it stay.
class TreeCopy {
 public:
  static constexpr std::string_view AfterLoad = "OnAfterLoad";
  /// Belongs to no scene yet, and nothing in it has woken.
  static SceneObject* Of(const SceneObject& original);

  /// The copied thing for one inside the tree, else the same.
  static Tracked* Inside(Tracked* original);

 private:
  friend class ValueCopy;
  void Make(const SceneObject& original, SceneObject& copy, SceneObject* parent);
  void Fill();

  std::vector<std::pair<Component*, Component*>> _components;  // each with its copy
  std::vector<std::pair<const TypeInfo*, void*>> _filled;      // components that want to hear of it
};

}  // namespace engine
