#pragma once
#include "engine/files/assets/TextAsset.h"

namespace Tessel::Lua {

/// Gives scripts access to a text asset of a prefab.
class LuaAsset : public Component {
 public:
  PROPERTY std::optional<std::string> text() const;

  Asset<TextAsset> textAsset;
};

}  // namespace Tessel::Lua
