#pragma once
#include <optional>
#include <string>

#include "engine/core/Tracked.h"
#include "engine/core/Values.h"

namespace engine {

/// A file that the game reads itself: raw bytes, and text decoded on demand.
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
