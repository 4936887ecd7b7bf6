#pragma once
#include <string>
#include <vector>

#include "engine/files/text/Json.h"

namespace engine {

/// A component as it is written in a scene or template file. assets/README.md describes the format.
struct AuthoredComponent {
  std::string type;
  const Json* text;      // the component in the file, for error messages
  Json fields, enabled;  // null if the file doesn't contain them
  /// True for a Rectangle component if its object has the short form "rect" as well. The values of "rect" are set
  /// first, and then the `fields` of this component.
  bool refines = false;

  static bool IsClassName(std::string_view member);
  /// Returns the components of an object, in the order of the file. Calls `problem` for each error, and leaves out
  /// components that can't be read.
  static std::vector<AuthoredComponent> Of(const Json& object, const std::function<void(const JsonError&)>& problem);
};

}  // namespace engine
