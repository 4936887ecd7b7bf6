#pragma once
#include <memory>
#include <string>

#include "engine/core/Tracked.h"

namespace engine {

/// Base class of data that has an asset file of its own. It is loaded once, and everything that refers to the file
/// shares the same object.
class DataAsset : public Tracked {
 public:
  /// Returns the file's name, without folder and extension.
  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }

 private:
  friend class TreeReader;
  std::string _name;
  std::shared_ptr<const void> _usedAssets;  // keeps alive the assets that the fields refer to
};

}  // namespace engine
