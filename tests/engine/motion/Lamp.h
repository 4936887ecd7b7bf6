#pragma once
#include "engine/core/objects/Component.h"

/// A component with fields that clips animate and functions that clips call.
class Lamp : public engine::Component {
 public:
  enum class Look { Plain, Merry };
  float Brightness = 0;
  bool Lit = false;
  engine::Vector2 Shade;
  std::string Heard;

  float Warmth() const { return _warmth; }
  void SetWarmth(float warmth) { _warmth = warmth, Heard += 'w'; }

  void OnTick() { Heard += '.'; }
  void OnSay(std::string text) { Heard += text; }
  void OnLook(Look look) { Heard += look == Look::Merry ? 'M' : 'P'; }
  void DestroyOwnObject();

 private:
  AUTHORED float _warmth = 0;
};
