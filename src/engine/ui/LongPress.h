#pragma once
#include "engine/core/types/Call.h"
#include "engine/ui/Pointers.h"

namespace engine {

/// Detects a finger that rests on its rectangle, even if no graphic receives presses there.
class LongPress : public Component {
 public:
  CallList<> Held;

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void OnRawPointer(const RawPointer& raw, bool);
  bool Covers(Vector2 screen) const;

  AUTHORED float _seconds = 1;
  std::optional<int> _finger;
  Vector2 _startPosition;
  float _heldSeconds = 0;
};

}  // namespace engine
