#pragma once
#include "engine/files/assets/TextAsset.h"

namespace Tessel::Lua {

/// Hands a text that a template names to the scripts.
class LuaAsset : public Component {
 public:
  PROPERTY std::optional<std::string> text() const;

  Asset<TextAsset> textAsset;
};

}  // namespace Tessel::Lua
