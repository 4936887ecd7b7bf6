#pragma once
#include <string_view>

namespace engine {

/// For what content or code names and nobody has: "There is no shader Sprites/Glow", once for each name. It is an error
/// and told also while the log is off, but for what players can name, too.
void LogMissing(std::string_view kind, std::string_view name, bool isError = true);

}  // namespace engine
