#pragma once

/// Who has the player's attention. Whatever comes unasked asks here first, and holds nothing while it waits.
class AttentionGate {
 public:
  enum class Holder { Nobody, Lock, Lesson, Scene, Panel, Finger };
  /// The first that applies, from the lock on.
  static Holder Now();
  static bool IsFree();
  /// As he comes home: no scene plays. Whatever would greet him with one and finds the stage taken waits for the next
  /// homecoming.
  static bool IsStageFree();
  /// Comes as soon as nobody has held it for so many seconds, and before his next tap: many never leave it free for
  /// long. Who asks first comes first. Forgotten with its scene.
  static void WhenFree(Callback<void()> come, float calm = 0);
  /// The same at home, from wherever he is now.
  static void WhenAtHome(Callback<void()> come);
};
