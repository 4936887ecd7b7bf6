#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/BoundOperation.h"

namespace engine {

class Component;

/// Which operation without arguments each class of components has under one name; looked up once a class.
class Notice {
 public:
  static Notice& Of(std::string_view name);
  explicit Notice(std::string name) : _name(std::move(name)) {}
  const std::string& Name() const { return _name; }
  /// None when the component has no such operation.
  BoundOperation In(Component& component);

 private:
  struct Place {
    bool asked = false;
    const OperationInfo* operation = nullptr;
    ptrdiff_t distance = 0;  // from the component to the part that has it
  };
  std::string _name;
  std::vector<Place> _places;  // by the class's number
};

}  // namespace engine
