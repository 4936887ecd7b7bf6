#pragma once

/// Tells the scripts of a new nickname.
class NameChangeController : public Component {
 public:
  void UpdateName(const std::string& nickname);
};
