#pragma once

/// Decides when the game may open something that the player did not ask for, such as an offer or a message. The gate is
/// free while nothing else has the player's attention.
class AttentionGate {
 public:
  /// What has the player's attention. Lock: the UI ignores presses. Tutorial: a tutorial runs. Scene: a story scene is
  /// played. Panel: a panel is open. Finger: the player is touching the screen.
  enum class Holder { Nobody, Lock, Tutorial, Scene, Panel, Finger };
  /// Returns the first value that applies, in the order of the enum from Lock on. Returns Nobody if the gate is free.
  static Holder CurrentHolder();
  static bool IsFree();
  /// True if no story scene is being played or waiting in the home. If this is false when the player returns to the
  /// home scene, a pop-up that plays a scene has to wait until the next return.
  static bool IsNoStorySceneActive();
  /// Calls `open` as soon as the gate has been free for this number of seconds. Calls are made in the order of the
  /// requests. A request is dropped if its scene ends first.
  static void WhenFree(Callback<void()> open, float seconds = 0);
  /// Calls `open` as soon as the player is in the home scene and the gate is free.
  static void WhenAtHome(Callback<void()> open);
};
