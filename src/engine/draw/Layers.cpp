#include "engine/draw/Layers.h"

#include <array>

#include "engine/core/Log.h"
#include "engine/files/Json.h"

namespace engine {
namespace {
std::array<std::string, 32> names{"Default", "UI"};
}  // namespace

int Layers::Number(std::string_view name) {
  auto found = std::ranges::find(names, name);
  return name.empty() || found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

const std::string& Layers::Name(int number) { return names.at(number); }

LayerMask Layers::Mask(std::string_view name) {
  int number = Number(name);
  return number < 0 ? 0 : 1u << number;
}

}  // namespace engine
