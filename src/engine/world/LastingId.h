#pragma once
#include <string>

#include "engine/core/Values.h"
#include "engine/core/objects/Component.h"

namespace engine {

/// An id that is the same in every copy of the object, and after every start of the game.
class LastingId : public Component {
 public:
  const std::string& Text() const { return _id; }
  void SetText(std::string id) { _id = std::move(id); }

 private:
  AUTHORED std::string _id;
};

}  // namespace engine
