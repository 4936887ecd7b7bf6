#pragma once
#include <string_view>

namespace engine {

/// For what content or code names and nobody has: "There is no shader Sprites/Glow", once for each name, also while the
/// log is off.
void LogMissing(std::string_view kind, std::string_view name);

}  // namespace engine
