#include "engine/draw/Layers.h"

#include "engine/core/Missing.h"

namespace engine {
namespace {

/// The index is the layer's number. Prefabs may contain these numbers, so only add new names at the end. The names are
/// not in a content file, because the content builder needs them before there is a package.
constexpr std::string_view Names[] = {"Default",
                                      "UI",
                                      "PuzzleShadow",
                                      "RegionNight",
                                      "TalkPopCollider_Horizontal",
                                      "TalkPopCollider_Vertical",
                                      "NightLamp",
                                      "NightLampBeyond"};

}  // namespace

int Layers::Number(std::string_view name) {
  auto found = std::ranges::find(Names, name);
  if (found != std::end(Names)) return static_cast<int>(found - Names);
  LogMissing("layer", name);
  return -1;
}

std::string_view Layers::Name(int number) {
  return number >= 0 && number < static_cast<int>(std::size(Names)) ? Names[number] : "";
}

LayerMask Layers::Mask(std::string_view name) {
  int number = Number(name);
  return number < 0 ? 0 : 1u << number;
}

}  // namespace engine
