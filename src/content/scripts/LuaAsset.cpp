#include "content/scripts/LuaAsset.h"

namespace Tessel::Lua {

std::optional<std::string> LuaAsset::text() const {
  if (textAsset) return textAsset->Text();
  Log::Info("The text asset of {0} is missing", Object()->Path());
  return std::nullopt;
}

}  // namespace Tessel::Lua
