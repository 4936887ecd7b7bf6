#pragma once
#include "engine/motion/tweens/Tween.h"

namespace engine {

enum class Space : uint8_t { World, Local };

/// Everything that makes and ends tweens; scripts reach it too.
struct tweens {
  // To a value. The start is read when the tween starts.
  static Tween MoveTo(Ref<SceneObject> object, Vector3 to, float seconds, Space space = Space::World);
  static Tween ScaleTo(Ref<SceneObject> object, Vector3 to, float seconds);
  static Tween ScaleTo(Ref<SceneObject> object, float to, float seconds);
  static Tween ScaleFlatTo(Ref<SceneObject> object, Vector2 to, float seconds);  // z stays
  /// Each axis goes the short way round.
  static Tween TurnTo(Ref<SceneObject> object, Vector3 degrees, float seconds, Space space = Space::World);
  /// Of a rectangle.
  static Tween AnchorTo(Ref<SceneObject> object, Vector2 to, float seconds);
  static Tween SizeTo(Ref<SceneObject> object, Vector2 to, float seconds);
  /// Of an image, a text, a sprite, a drawing's own material, or (alpha only) a canvas group.
  static Tween ColourTo(Ref<Component> shown, Colour to, float seconds);
  static Tween FadeTo(Ref<Component> shown, float alpha, float seconds);
  static Tween FillTo(Ref<Component> image, float amount, float seconds);
  /// Of a scroll view.
  static Tween ScrollTo(Ref<Component> view, Vector2 position, float seconds);
  static Tween Change(Ref<SceneObject> owner, Callback<float()> get, Callback<void(float)> set, float to,
                      float seconds);

  // By a difference. Several on one object add up, also when they overlap, and each adds its whole difference.
  static Tween MoveBy(Ref<SceneObject> object, Vector3 by, float seconds, Space space = Space::World);
  static Tween TurnBy(Ref<SceneObject> object, float degrees, float seconds);  // about z
  static Tween ScaleBy(Ref<SceneObject> object, Vector3 by, float seconds);
  static Tween ColourBy(Ref<Component> shown, Colour by, float seconds);

  /// From where it stands through all points of the world, evenly fast before easing.
  static Tween FollowPath(Ref<SceneObject> object, std::vector<Vector3> points, float seconds);

  /// How many were stopped.
  static int StopNamed(std::string_view id, bool jumpToEnd = false);
  /// Stand-alone ones only: what moves inside a sequence goes on.
  static int StopOf(Ref<SceneObject> target);
  /// Paused ones count.
  static bool IsPlaying(std::string_view id);
  /// No callback runs: the objects of a level that is left may be gone already.
  static void StopAll();
  static int Count();
  /// The frame's tween step.
  static void Step(float seconds);
};

}  // namespace engine
