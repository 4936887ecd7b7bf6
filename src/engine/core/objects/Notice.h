#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/BoundOperation.h"

namespace engine {

class Component;

/// Finds the function with a certain name on components, for SceneObject::CallOnComponentsInTree(). Remembers the
/// function for each class of components.
class Notice {
 public:
  static Notice& Of(std::string_view name);
  explicit Notice(std::string name) : _name(std::move(name)) {}
  const std::string& Name() const { return _name; }
  /// Finds the function on this component. Returns an empty BoundOperation if the component has no such function.
  BoundOperation In(Component& component);

 private:
  struct Place {
    bool asked = false;
    const OperationInfo* operation = nullptr;
    ptrdiff_t distance = 0;  // from the component to its base class that declares the function, in bytes
  };
  std::string _name;
  std::vector<Place> _places;  // the index is ComponentClass::Number()
};

}  // namespace engine
