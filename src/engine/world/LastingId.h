#pragma once
#include <string>

#include "engine/core/Values.h"
#include "engine/core/objects/Component.h"

namespace engine {

/// Names its object in a way that stays the same in every copy and every run.
class LastingId : public Component {
 public:
  const std::string& Text() const { return _id; }
  void SetText(std::string id) { _id = std::move(id); }

 private:
  AUTHORED std::string _id;
};

}  // namespace engine
