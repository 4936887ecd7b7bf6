#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

class Camera;

/// On what costs something or cannot be taken back: presses count once the player can have seen it where it stands. A
/// tap before was meant for what stood there earlier, and so are those that go on from then without a pause.
class SeenFirst : public Component {
 public:
  static constexpr float Seconds = 0.6f;
  static constexpr float LongestHaste = 1.5f;  // seconds, in which somebody who taps on has looked up
  /// Whether he can have seen what has come by itself, so many seconds ago. Who has tapped on at one spot since before
  /// looks up later.
  static bool CanHaveSeen(double seconds);
  bool IsSeen() const { return Age() >= Seconds; }
  /// For how many seconds he could have seen it.
  double Age() const;

 protected:
  void OnEnabled() override;
  void OnLateFrame() override;

 private:
  /// Still there for a finger that aims at its middle as it was.
  bool StandsStill(Ref<Camera> camera) const;

  Vector2 _middle;  // on the screen, since then
  double _since = 0;
};

}  // namespace engine
