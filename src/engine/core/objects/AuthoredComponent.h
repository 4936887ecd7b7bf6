#pragma once
#include <string>
#include <vector>

#include "engine/files/text/Json.h"

namespace engine {

/// A component as the text of its object gives it; assets/README.md tells the form.
struct AuthoredComponent {
  std::string type;
  const Json* text;      // where it stands
  Json fields, enabled;  // null when the text has none
  bool refines = false;  // adds to the rectangle that "rect" has given

  static bool IsClassName(std::string_view member);
  /// In their order. What is wrong with one is told, and it is left out.
  static std::vector<AuthoredComponent> Of(const Json& object, const std::function<void(const JsonError&)>& problem);
};

}  // namespace engine
