#pragma once
#include <optional>
#include <string>

#include "engine/core/Tracked.h"
#include "engine/core/Values.h"

namespace engine {

/// A file that the engine loads but doesn't interpret, for example a table. The text is decoded on the first call of
/// Text().
class TextAsset : public Tracked {
 public:
  TextAsset(std::string name, Bytes bytes);
  PROPERTY const std::string& Name() const;
  PROPERTY const Bytes& Data() const;
  PROPERTY const std::string& Text() const;

 private:
  std::string _name;
  Bytes _bytes;
  mutable std::optional<std::string> _text;
};

}  // namespace engine
