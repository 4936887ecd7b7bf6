#pragma once
#include "engine/core/objects/Component.h"

/// A room or a garden of the home.
class Region : public Component {
 public:
  // TODO: its own identifier and state
  PROPERTY std::string GUID() const { return ""; }
  PROPERTY bool IsUnlocked() const { return false; }
};
