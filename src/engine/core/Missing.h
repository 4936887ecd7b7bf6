#pragma once
#include <string_view>

namespace engine {

/// Logs that something doesn't exist, for example "There is no shader Sprites/Glow". Each name is logged only once.
/// Pass `isError` = false for names that can come from players or updates: this logs a warning. Errors are logged even
/// if the log is off.
void LogMissing(std::string_view kind, std::string_view name, bool isError = true);

}  // namespace engine
