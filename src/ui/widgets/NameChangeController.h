#pragma once

/// Tells the scripts that the player's nickname has changed.
class NameChangeController : public Component {
 public:
  /// Doesn't store the name.
  void UpdateName(const std::string& nickname);
};
