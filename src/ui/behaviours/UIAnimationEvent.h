#pragma once

/// Lets a clip raise an event of the scripts.
class UIAnimationEvent : public Component {
 public:
  void FireLuaEvent(const std::string& eventName);
};
