#pragma once

/// Lets an animation clip raise a Lua event.
class UIAnimationEvent : public Component {
 public:
  void FireLuaEvent(const std::string& eventName);
};
