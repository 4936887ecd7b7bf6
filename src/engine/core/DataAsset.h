#pragma once
#include <memory>
#include <string>

#include "engine/core/Tracked.h"

namespace engine {

/// A record with authored fields in a file of its own. All who hold it see the same one.
class DataAsset : public Tracked {
 public:
  /// That of its file.
  const std::string& Name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }

 private:
  friend class TreeReader;
  std::string _name;
  std::shared_ptr<const void> _holds;  // what it refers to
};

}  // namespace engine
